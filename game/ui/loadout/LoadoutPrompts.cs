namespace Varnhold.Skerrywar.UI;

/// <summary>Beside the place that has the focus: what the gamepad's buttons do there.</summary>
sealed class LoadoutPrompts : Component
{
    const float sign = 50, letters = 36;

    readonly Image choose = new Picture(), clear = new Picture();
    readonly Label chooses = Lettering.Name(default, letters, alignment: TextAlignment.MiddleLeft);
    SceneObject clearing = null!, lines = null!;

    public static SceneObject Build(RectTransform place, out LoadoutPrompts prompts)
    {
        var made = prompts = new();
        made.clearing = Line(made.clear, Lettering.Name("LOADOUT/CLEAR", letters, alignment: TextAlignment.MiddleLeft));
        made.lines = new("Lines", Place.All())
        {
            new ColumnLayout { Spacing = 10, Alignment = new(0, 0.5f) }, Line(made.choose, made.chooses), made.clearing,
        };
        made.lines.Active = false;
        return new("Prompts", place) { made, made.lines };

        SceneObject Line(Image picture, Label words)
        {
            words.BestFit = false;
            return new("Prompt", new RectTransform())
            {
                new RowLayout { Spacing = 12, Alignment = new(0, 0.5f) },
                new SceneObject("Button", new RectTransform { SizeDelta = new(sign) })
                {
                    Panels.Badge(), new SceneObject("Sign", Place.All(8)) { picture },
                },
                new SceneObject("Words", new RectTransform()) { words },
            };
        }
    }

    /// <param name="isTaken">Whether somebody has the place, who could make room.</param>
    public void Show(bool hasFocus, bool isTaken)
    {
        lines.Active = hasFocus && InputHelpers.IsControllerType(ControllerKind.Joystick);
        if (!lines.Active) return;
        (choose.Sprite, clear.Sprite) =
            (UIManager.Instance.GetActionIcon(UIAction.Submit), UIManager.Instance.GetActionIcon(UIAction.Secondary));
        choose.Colour = clear.Colour = Palette.paper;
        chooses.words = isTaken ? "LOADOUT/PROMPT_REPLACE" : "LOADOUT/PROMPT_ASSIGN";
        clearing.Active = isTaken;
    }
}
