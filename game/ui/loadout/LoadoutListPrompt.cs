namespace Varnhold.Skerrywar.UI;

/// <summary>Beside the place that has the focus: what the gamepad's buttons do there.</summary>
sealed class LoadoutListPrompt : Component
{
    const float sign = 50, letters = 36;

    readonly Image buttonImage = new Picture(), clear = new Picture();
    readonly Label actionText = Lettering.Name(default, letters, alignment: TextAlignment.MiddleLeft);
    SceneObject clearing = null!, lines = null!;

    public static SceneObject Build(RectTransform place, out LoadoutListPrompt prompt)
    {
        var made = prompt = new();
        made.clearing = Line(made.clear, Lettering.Name("LOADOUT/CLEAR", letters, alignment: TextAlignment.MiddleLeft));
        made.lines = new("Lines", Place.All())
        {
            new ColumnLayout { Spacing = 10, Alignment = new(0, 0.5f) }, Line(made.buttonImage, made.actionText), made.clearing,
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

    /// <param name="hero">Who has the place, and could make room.</param>
    public void SetForHero(HeroDefinition? hero, bool hasFocus)
    {
        lines.Active = hasFocus && InputHelpers.IsControllerType(ControllerKind.Joystick);
        if (!lines.Active) return;
        (buttonImage.Sprite, clear.Sprite) =
            (UIManager.Instance.GetActionIcon(UIAction.Submit), UIManager.Instance.GetActionIcon(UIAction.Secondary));
        buttonImage.Colour = clear.Colour = Palette.paper;
        actionText.words = hero is null ? "LOADOUT/PROMPT_ASSIGN" : "LOADOUT/PROMPT_REPLACE";
        clearing.Active = hero is not null;
    }
}
