using SkiaSharp;
using Varnhold.Skerrywar;

namespace Tests.Game;

/// <summary>Draws the pictures of <c>docs/inside.md</c>: a battle, and what each question of the inside view shows of it.</summary>
[Trait("Category", "Pictures")]
public sealed class InsidePictures
{
    [Fact]
    public void Answers()
    {
        var setting = ConfigReader.Instance.GetOrAddSection(ClientConstants.SETTING);
        using var play = Play.OnIsland(2, hasRaiders: true, size: "960x540");
        setting.Set(ClientConstants.IS_DEBUG, "1");
        try
        {
            var raiders = IslandGameplayManager.Instance.currentIsland.Target!.enemyFaction;
            Ask(play, "just happened");
            play.Until(() => raiders.agents.Count(static raider => raider.navPos.hasIsland) > 3, seconds: 200, frame: 1 / 30.0);
            play.Seconds(1);
            Keep(play, "told");
            Ask(play, "just happened");
            TimeManager.SetTimeScale(raiders, 0);
            play.Press(Key.F4);
            play.Seconds(0.5);
            Keep(play, "menu");
            play.Press(Key.F4);
            var width = LevelCamera.Instance.GetViewWidth();
            foreach (var (name, question) in new[]
            {
                ("states", "What is the game"), ("walk", "Where can they walk"), ("ground", "What does the ground"),
                ("shares", "How is the ground"), ("ways", "Where do raiders go"), ("whom", "Whom do raiders"), ("distances", "How far"),
                ("way", "Which way leads"), ("ships", "Where do ships"), ("near", "Who is near"),
                ("raiders", "Where are the raiders"), ("wishes", "Who wants what"), ("pointer", "What is under"),
                ("formations", "How do squads"), ("beaches", "Where can ships"), ("voxels", "Where is the island"),
                ("light", "Where does light"), ("sides", "From which side"),
            })
            {
                Ask(play, question);
                LevelCamera.Instance.SetViewWidth(name == "formations" ? width / 2 : width);    // they are small
                InputQueue.MoveMouse(new(500, 300));
                play.Frames(3);
                if (name is "light" or "sides") play.WaitFor(static () => Scenes.First<OpennessDebugger>() is not { isReady: false });
                play.Seconds(0.5);
                Keep(play, name);
                Ask(play, question);
            }
        }
        finally
        {
            setting.Set(ClientConstants.IS_DEBUG, "0");
            DebugLines.Visible = false;
        }
    }

    static void Ask(Play play, string question)
    {
        play.Press(Key.F4);
        InputQueue.Type(question);
        play.Frames(2);
        play.Press(Key.Enter);
        play.Press(Key.F4);
    }

    static void Keep(Play play, string name)
    {
        const int quality = 72;
        var picture = play.Picture;    // only once: most lines are there for one
        Artifacts.Save(picture, "inside/" + name);
        using var bitmap = picture.ToBitmap(new(0, 0, Screen.Width, Screen.Height));
        using var data = bitmap.Encode(SKEncodedImageFormat.Jpeg, quality);
        File.WriteAllBytes(Artifacts.InRepository($"docs/inside/{name}.jpg"), data.ToArray());
    }
}
