namespace Varnhold.Skerrywar.UI;

/// <summary>Something that can be counted in a hero, as it is now and as a lesson makes it: 3 → 4.</summary>
public sealed class AttributeInfo : Component
{
    /// <summary>Signs of the two strengths that every hero has.</summary>
    public const string attackSprite = "sword", hpSprite = "heart";

    const float height = 72, icon = 40;

    readonly Label m_TypeName = Lettering.Plain(default), attributeAdd = Lettering.Plain(default, colour: Palette.softInk),
        attributeAdd1 = Lettering.Name(default, 50);
    readonly SceneObject imageIcon = Marks.Mark(new() { SizeDelta = new(icon) }, attackSprite), UpObj = Arrow(icon);

    /// <summary>Points from what is to what will be.</summary>
    public static SceneObject Arrow(float size) =>
        Marks.Mark(new() { SizeDelta = new(size), LocalEuler = new(0, 0, 180) }, "arrow", Palette.softInk);

    public static AttributeInfo Make()
    {
        var row = new AttributeInfo();
        (row.attributeAdd.BestFit, row.attributeAdd1.BestFit) = (false, false);
        var line = Panels.Divider(Place.AcrossTop(0, 0, 2.5f));
        line.Add(new LayoutElement { IsIgnored = true });
        _ = new SceneObject("Change", new RectTransform { SizeDelta = new(0, height) })
        {
            row, new LayoutElement { PreferredSize = new(-1, height) }, new RowLayout { Spacing = 16, Alignment = new(0, 0.5f) },
            line, row.imageIcon,
            new SceneObject("What", new RectTransform())
            {
                row.m_TypeName, new LayoutElement { PreferredSize = new(0, -1), FlexibleSize = new(1, -1) },
            },
            new SceneObject("Now", new RectTransform()) { row.attributeAdd }, row.UpObj,
            new SceneObject("Next", new RectTransform()) { row.attributeAdd1 },
        };
        return row;
    }

    public void Show(Lesson.Change change)
    {
        m_TypeName.words = change.what;
        attributeAdd.words = Words.Plain(change.now);
        attributeAdd1.words = Words.Plain(change.next ?? "");
        UpObj.Active = attributeAdd1.Object.Active = change.next is not null;
        imageIcon.Active = change.icon is not null;
        if (change.icon is not null) imageIcon.Get<Image>()!.Sprite = Pictures.Named(change.icon);
    }
}
