using Varnhold.Skerrywar;

namespace Tests.Game;

public sealed class FilmTests
{
    [Fact]
    public void A_film_shows_the_battle_alone_from_wherever_a_gamepad_flies()
    {
        using var play = Play.OnIsland(0);
        var pad = new Gamepad("Film", 1, 2);
        InputQueue.Connect(pad);
        play.Frames(2);
        Screen.SetSize(640, 360);
        CinematicCamera.EnterCinematicMode();
        var film = CinematicCamera.FindInScenes()!;
        play.Frames(3);
        Assert.True(CinematicCamera.IsCinematicActive);
        Assert.Equal(InputPlayer.Get(1), pad.Player);

        var before = film.PanPosition;
        InputQueue.Tilt(pad, PadAxis.LeftX, 1);
        play.Seconds(1);
        InputQueue.Tilt(pad, PadAxis.LeftX, 0);
        play.Frames(2);
        Assert.Equal(2, Vector3.Dot(film.PanPosition - before, film.Camera.Transform.Right), 0.2f);
        play.Save("film");

        InputQueue.Press(pad, PadButton.North);
        play.Frames(2);
        InputQueue.Release(pad, PadButton.North);
        play.Seconds(2);
        Assert.Equal(Vector3.Zero, film.PanPosition, new Near(0.01f));

        Zoom(PadAxis.RightTrigger, 1, 6);
        var near = film.ViewHeight;
        Assert.InRange(near, 0, 1);    // there a face fills the picture
        Zoom(PadAxis.LeftTrigger, 0.5f, 1);
        Assert.InRange(film.ViewHeight, 1.1f * near, 1.5f * near);

        foreach (var scale in (float[])[0.2f, 1])
        {
            InputQueue.Press(pad, PadButton.West);
            play.Frames(2);
            InputQueue.Release(pad, PadButton.West);
            play.Frames(2);
            Assert.Equal(scale, Time.Scale);
        }

        void Zoom(PadAxis trigger, float press, double seconds)
        {
            InputQueue.Tilt(pad, trigger, press);
            play.Seconds(seconds);
            InputQueue.Tilt(pad, trigger, 0);
            play.Frames(2);
        }
    }
}
