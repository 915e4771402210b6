#include <gmock/gmock.h>

#include "engine/assets/Catalogue.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/Sound.h"
#include "support/World.h"

using namespace engine;
using testing::ElementsAre;

namespace {

std::vector<std::string> Heard() {
    std::vector<std::string> clips;
    for (const auto& voice : Get<Sound>().Playing())
        if (voice.volume > 0) clips.push_back(voice.clip);
    return clips;
}

}  // namespace

TEST(AudioSource, PlaysItsClipAndOthersOnTop) {
    World world;
    for (const char* clip : {"theme", "click"}) Get<Catalogue>().Put(clip, "", "sound");
    SceneObject& object = CreateObject("Music");
    auto& source = object.AddComponent<AudioSource>();
    source.Clip = AudioClip::Find("theme");
    source.Loop = true;
    source.Play();
    source.Play();
    source.PlayOneShot(AudioClip::Find("click"));
    EXPECT_THAT(Heard(), ElementsAre("theme", "click"));

    source.SetMute(true);
    EXPECT_THAT(Heard(), ElementsAre());
    source.SetMute(false);
    world.Run(5);
    EXPECT_THAT(Heard(), ElementsAre("theme"));
    EXPECT_TRUE(source.IsPlaying());

    Destroy(object);
    world.Frame();
    EXPECT_THAT(Heard(), ElementsAre());
}

// Six hits in one frame would only be six times as loud.
TEST(AudioSource, OfEqualSoundsThatBeginTogetherOneIsHeard) {
    World world;
    Get<Catalogue>().Put("hit", "", "sound");
    std::vector<AudioSource*> sources;
    for (int i = 0; i < 3; ++i) sources.push_back(&CreateObject("Source").AddComponent<AudioSource>());
    sources[0]->SetMute(true);
    for (AudioSource* source : sources) source->PlayOneShot(AudioClip::Find("hit"));
    EXPECT_THAT(Heard(), ElementsAre("hit"));
}
