-- What the song does to its stage, beat by beat. Which line does what stands in tumble-dry.xml.

-- It gets hotter with every part.
if curBeat == 8 then
    heat(40)
end
if curBeat == 40 then
    heat(60)
end
if curBeat == 104 then
    heat(90)
end
if curBeat == 136 then
    heat(95)
end

-- The eye of the storm comes closer and closer, until it is over.
if curBeat == 72 then
    comeCloser()
end
if curBeat == 104 then
    stepBack()
end
if curBeat == 104 or curBeat == 120 or curBeat == 136 or curBeat == 152 or curBeat == 172 then
    rumble()
end
