using SDL;

namespace Tests.Engine.Sound;

public sealed class SpeakersTests : SoundTest
{
    [Fact]
    public void Speakers_take_the_mix_on_their_own_thread_and_close_cleanly()
    {
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DRIVER, "dummy"u8);
        Read("event Knock\n  strike wood 300 ring 0.1");
        for (var i = 0; i < 2; i++)
        {
            Speakers.Open();
            Assert.True(Speakers.AreOpen);
            var ended = false;
            Sounds.Play("Knock", ended: () => ended = true);
            Assert.True(SpinWait.SpinUntil(() =>
            {
                Frames();
                return ended;
            }, TimeSpan.FromSeconds(20)));
            Speakers.Close();
            Assert.False(Speakers.AreOpen);
        }
        Assert.Empty(left);   // nothing is mixed aside meanwhile
        Assert.Empty(log);
    }

    [Fact]
    public void Without_speakers_the_game_goes_on()
    {
        SDL3.SDL_SetHint(SDL3.SDL_HINT_AUDIO_DRIVER, "nothing"u8);
        Speakers.Open();
        Assert.False(Speakers.AreOpen);
        Assert.StartsWith("The game goes on without sound: ", Assert.Single(log));
        Speakers.Close();
        Frames(3);
    }

    public override void Dispose()
    {
        Speakers.Close();
        SDL3.SDL_ResetHint(SDL3.SDL_HINT_AUDIO_DRIVER);
        base.Dispose();
    }
}
