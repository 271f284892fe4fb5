-- What the song does to its stage, beat by beat. Which line does what stands in tumble-dry.xml.

-- It gets hotter with every part.
if curBeat == 4 then
    heat(40)
end
if curBeat == 36 then
    heat(60)
end
if curBeat == 100 then
    heat(90)
end
if curBeat == 132 then
    heat(95)
end

-- The eye of the storm comes closer and closer, until it is over.
if curBeat == 68 then
    comeCloser()
end
if curBeat == 100 then
    stepBack()
end
if curBeat == 100 or curBeat == 116 or curBeat == 132 or curBeat == 148 or curBeat == 168 then
    rumble()
end
