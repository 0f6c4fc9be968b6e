namespace Tests.Game;

public sealed class PiecesSceneTests : IDisposable
{
    readonly IReadOnlyList<string> words = CommandLine.Arguments;

    public void Dispose() => CommandLine.Arguments = words;

    [Fact]
    public void Keys_lead_over_the_rows_of_pieces()
    {
        CommandLine.Arguments = ["pieces"];
        using var play = new Play("--size", "960x540") { isHidden = true };
        var eye = Scenes.First<Camera>()!;
        play.Save("pieces");
        foreach (var (key, way) in ((Key, Vector3)[])
            [(Key.W, Vector3.UnitZ), (Key.S, -Vector3.UnitZ), (Key.A, -Vector3.UnitX), (Key.D, Vector3.UnitX)])
        {
            var before = eye.Transform.Position;
            play.Press(key, frames: 10);
            Assert.True(Vector3.Dot(eye.Transform.Position - before, way) > 1, $"{key}");
        }
        var size = eye.OrthographicSize;
        play.Press(Key.R, frames: 10);
        Assert.True(eye.OrthographicSize < size);
    }
}
