#include "debug/VUDGenerateDataController.h"

#include <algorithm>

#include "core/storage/DataFileSaver.h"
#include "engine/base/Log.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"

namespace game {
namespace {

struct RecordedBeats {  // a file holds a record, not a list
    std::vector<float> listNotes;
};
DESCRIBE(RecordedBeats, FIELDS(listNotes))

}  // namespace

void VUDGenerateDataController::StartGenerateData() {
    Log::Info("StartGenerateData :: songID :: {0} -- songName :: {1} -- singer :: {2}", songID, songName, singer);
    audioSource->Stop();
    audioSource->Play();
    isPlaying = true;
    currentTime = 0;
    listNotes.clear();
}

void VUDGenerateDataController::FinishGenerateData() {
    Log::Info("FinishGenerateData");
    audioSource->Stop();
    Log::Info("numNote :: {0}", listNotes.size());
    DataFileSaver::SaveToFile(RecordedBeats{listNotes}, songID);
    isPlaying = false;
}

void VUDGenerateDataController::OnStart() {
    audioProcessor->onBeat.Add(*this, &VUDGenerateDataController::OnBeat);
    audioProcessor->onSpectrum.Add(*this, &VUDGenerateDataController::OnSpectrum);
}

void VUDGenerateDataController::OnFrame() {
    if (isPlaying) currentTime += Time::Delta();
}

void VUDGenerateDataController::OnBeat() {
    Log::Info("Beat!!! --- currentTime :: {0}", currentTime);
    listNotes.push_back(currentTime);
}

void VUDGenerateDataController::OnSpectrum(std::span<const float> bands) {
    for (std::size_t i = 0; i < std::min(listBars.size(), bands.size()); ++i) listBars[i]->scale.y = bands[i];
}

DESCRIBE(VUDGenerateDataController, BASE(Component) FIELDS(songID, songName, singer, audioSource, audioProcessor,
                                                           listBars) HANDLERS(StartGenerateData, FinishGenerateData))

}  // namespace game
