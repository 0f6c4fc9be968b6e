namespace Varnhold.Skerrywar.UI;

/// <summary>The face of a kind of raiders, with a number below it or without.</summary>
public sealed class AgentInfo : Component
{
    public HeadshotImage icon = null!;
    public Label text = null!;

    [NotCloned] public VikingReference? reference;

    public static SceneObject Build(float size)
    {
        var info = new AgentInfo
        {
            icon = new HeadshotImage { CatchesPointer = false }, text = Lettering.Name(Words.Plain(""), 38, Palette.softInk),
        };
        return new("Raider", new RectTransform { SizeDelta = new(size) })
        {
            info,
            new SceneObject("Face", Place.All())
            {
                new CanvasGroup(),
                new SceneObject("Picture", Place.All(2)) { info.icon },
                new SceneObject("Rim", Place.All())
                {
                    new RoundedBox
                    {
                        Radius = RoundedBox.Round, Colour = Colour.Clear, Line = size * 0.05f, LineColour = Palette.ink,
                        CatchesPointer = false,
                    },
                },
            },
            new SceneObject("Number", new RectTransform
            {
                AnchorMin = new(0.5f, 0), AnchorMax = new(0.5f, 0), Pivot = new(0.5f, 1), AnchoredPosition = new(0, -8),
                SizeDelta = new(size, 48),
            }) { info.text },
        };
    }

    /// <param name="kind">The kind's row in the table of raiders.</param>
    /// <returns>Whether there is such a row; without one nothing is seen.</returns>
    public bool Show(int kind)
    {
        var row = Proto.MonsterInfo.Instance.Find(kind);
        if (row is null) LoggerHelper.Error($"The table of raiders has no kind {kind}");
        else icon.sprite = Pictures.Named(row.Small_Icon);
        Object.Active = row is not null;
        return row is not null;
    }
}
