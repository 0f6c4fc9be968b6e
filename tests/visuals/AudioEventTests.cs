using Tests.Engine.Sound;
using Varnhold.Skerrywar;
using static Varnhold.Skerrywar.AudioEventWrapper;

namespace Tests.Visuals;

public sealed class AudioEventTests : SoundTest
{
    [Fact]
    public void Sounds_are_asked_for_by_name_or_kept_number()
    {
        Read("""
            event Sfx/Wind
              loop 1
              noise pink
            event UI/Coin01 UI/Coin02
              strike metal 900 ring 0.1
            """);
        var here = scene.Add(new SceneObject("Here"));
        AudioEventReference wind = "Sfx/Wind";
        Assert.True(wind.IsSet && PostEvent(wind, here.Transform));
        Assert.True(Sounds.IsPlaying("Sfx/Wind", here));
        Assert.True(PostEvent("Sfx/Wind", action: AudioAction.Stop));
        Assert.False(Sounds.IsPlaying("Sfx/Wind"));

        Assert.False(AudioEventReference.none.IsSet || PostEvent(AudioEventReference.none)
            || PostEvent("Sfx/Missing") || PostEvent(0, action: AudioAction.Stop));

        var coins = new AudioEventIdArray("UI/Coin{0:00}", 1, 2);
        Assert.Equal((2, Sounds.IdOf("UI/Coin01"), Sounds.IdOf("UI/Coin02")), (coins.Length, coins[0], coins[1]));
        Assert.Throws<IndexOutOfRangeException>(() => coins[2]);
    }

    [Fact]
    public void Scenes_wire_sounds_to_what_happens_in_them()
    {
        Read("""
            event UI/Open
              loop 1
              noise pink
            """);
        var (poster, state) = (new AudioEventPoster(), new State());
        state.onActivated.Bind(poster, static poster => poster.PostEvent("UI/Open"));
        scene.Add(new SceneObject("Door") { state, poster }).Active = false;
        Assert.False(Sounds.IsPlaying("UI/Open"));
        state.Activate();
        Assert.True(Sounds.IsPlaying("UI/Open"));
    }
}
