using Proto;

namespace Varnhold.Skerrywar.UI;

/// <summary>One condition for a star: what it asks for, and a stamp that says whether it was met.</summary>
public sealed class StarInfoPoolItem : Component, IPoolable
{
    const string success = "Success", fail = "Fail";

    static readonly AnimatorPlan plan = new()
    {
        new AnimatorLayer { new AnimatorState("Waiting"), new AnimatorState(success, Stamp()), new AnimatorState(fail, Stamp()) },
    };

    public Label m_content = null!;

    /// <summary>Met, and not met.</summary>
    public SceneObject check = null!, cross = null!;

    public StarCondtionInfoItem? condition { get; private set; }

    static Clip Stamp() => new Clip(0.2f)
        .Move((CanvasGroup g) => g.Alpha, Curve.Linear((0, 0), (0.08f, 1), (0.2f, 1)), "Stamp")
        .Move((Transform t) => t.LocalScale.X, Curve.Soft((0, 2.2f), (0.14f, 0.9f), (0.2f, 1)), "Stamp")
        .Move((Transform t) => t.LocalScale.Y, Curve.Soft((0, 2.2f), (0.14f, 0.9f), (0.2f, 1)), "Stamp");

    public static SceneObject Build(float width, float height)
    {
        var item = new StarInfoPoolItem
        {
            m_content = Lettering.Plain(default, 38), check = Marks.Mark(Place.All(), "check"), cross = Marks.Mark(Place.All(), "cross", Palette.ember),
        };
        var text = Place.All();
        text.OffsetMin = new(48, 0);
        return new("Condition", new RectTransform { SizeDelta = new(width, height) })
        {
            item, new Animator(plan) { InRealTime = true }, new LayoutElement { PreferredSize = new(width, height) },
            new SceneObject("Stamp", RectTransform.At(new(0, 0.5f), new(34))) { new CanvasGroup { Alpha = 0 }, item.check, item.cross },
            new SceneObject("Words", text) { item.m_content },
        };
    }

    /// <summary>It is seen from <see cref="Play"/> on, or when somebody switches it on.</summary>
    public void Setup(StarCondtionInfoItem? condition)
    {
        this.condition = condition;
        if (condition is null)
        {
            Object.Active = false;
            return;
        }
        m_content.words = condition.ConditonDesc;
        m_content.Colour = Palette.ink;
    }

    /// <summary>Stamps it.</summary>
    public void Play(bool passed)
    {
        Object.Active = true;
        (check.Active, cross.Active) = (passed, !passed);
        m_content.Colour = passed ? Palette.ink : Palette.softInk;
        Get<Animator>()!.Play(passed ? success : fail);
    }

    public void SetPool<T>(ElementPool<T> pool) where T : Component, IPoolable => Object.Active = false;

    public void OnRemoved() => Object.Active = false;

    public void OnReturned() => Object.Active = false;
}
