#include "engine/services/TestQuestion.h"

#include "engine/objects/Describe.h"
#include "engine/objects/Object.h"
#include "engine/storage/Resources.h"

namespace engine {

void TestQuestion::Ask(OnAnswer onAnswer) {
    Object& question = Instantiate(Resources::Load<Template>("ui/TestQuestion")->Root());
    question.KeepAcrossScenes();
    question.Get<TestQuestion>()->onAnswer_ = std::move(onAnswer);
}

void TestQuestion::Answer(Consent consent) {
    object().SetActive(false);  // a second tap is no second answer
    object().Destroy();
    onAnswer_(consent);
}

DESCRIBE(TestQuestion, BASE(Component) HANDLERS(Accept, Deny))

}  // namespace engine
