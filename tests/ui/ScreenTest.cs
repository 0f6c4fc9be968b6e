using Qel.Input;
using Qel.UISystem;
using Tests.Player;
using Varnhold.Net;
using Varnhold.Skerrywar;

namespace Tests.UI;

/// <summary>One screen over a player's record, without the rest of the game.</summary>
public abstract class ScreenTest<TScreen> : PlayerTest where TScreen : UIScreen
{
    protected readonly TScreen screen;

    protected ScreenTest(SceneObject built)
    {
        InputMaps.Define();
        (Screen.Width, Screen.Height) = (2160, 1080);
        scene.Add(new SceneObject("Input") { new InputHelpers(), new UIManager(), new PushManager(PlayerPushes.All) });
        scene.Add(new SceneObject("Canvas", new RectTransform()) { new Canvas(), built });
        screen = built.Get<TScreen>()!;
        screen.OnGameAwake();
        screen.OpenMenu();
        Frames(40);
    }

    /// <summary>Lets the server say something, and the screen answer.</summary>
    protected static void Hear(string name, Google.Protobuf.IMessage message)
    {
        SFSManager.Instance.OnServerMessage(name, Google.Protobuf.MessageExtensions.ToByteArray(message));
        Frames();
    }

    protected SceneObject Part(string path) => screen.Object.Child(path) ?? throw new ArgumentException($"The screen has no {path}");
}
