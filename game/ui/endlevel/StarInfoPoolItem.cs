using Proto;

namespace Varnhold.Skerrywar.UI;

/// <summary>One condition for a star: what it asks for, and a stamp that says whether it was met.</summary>
public sealed class StarInfoPoolItem : Component, IPoolable
{
    const string success = "Success", fail = "Fail";

    static readonly AudioEventReference passedSound = "UI/InGame/ConditionMet", failedSound = "UI/InGame/ConditionMissed";

    static readonly AnimatorPlan plan = new()
    {
        new AnimatorLayer { new AnimatorState("Waiting"), new AnimatorState(success, Press()), new AnimatorState(fail, Press()) },
    };

    public Label m_content = null!;
    public Animator m_animator = null!;

    /// <summary>Stamps for a condition that was met, and for one that was not.</summary>
    public SceneObject check = null!, cross = null!;

    /// <summary>Seen until the condition is stamped.</summary>
    public SceneObject open = null!;

    public StarCondtionInfoItem? condition { get; private set; }

    static Clip Press() => new Clip(0.2f)
        .Move((CanvasGroup g) => g.Alpha, Curve.Linear((0, 0), (0.08f, 1), (0.2f, 1)), "Mark/Stamp")
        .Move((Transform t) => t.LocalScale.X, Curve.Soft((0, 2.2f), (0.14f, 0.9f), (0.2f, 1)), "Mark/Stamp")
        .Move((Transform t) => t.LocalScale.Y, Curve.Soft((0, 2.2f), (0.14f, 0.9f), (0.2f, 1)), "Mark/Stamp");

    public static SceneObject Build(float height)
    {
        var item = new StarInfoPoolItem
        {
            m_content = Lettering.Plain(default, 38), m_animator = new(plan) { InRealTime = true },
            check = Marks.Mark(Place.All(), "check"), cross = Marks.Mark(Place.All(), "cross", Palette.ember),
            open = Marks.Icon(Place.All(-4), "star-open"),
        };
        return new("Condition", new RectTransform { SizeDelta = new(0, height) })
        {
            item, item.m_animator, new RowLayout { Spacing = 14, Alignment = new(0, 0.5f) },
            new SceneObject("Mark", new RectTransform { SizeDelta = new(34) })
            {
                item.open, new SceneObject("Stamp", Place.All()) { new CanvasGroup { Alpha = 0 }, item.check, item.cross },
            },
            new SceneObject("Words", new RectTransform()) { item.m_content },
        };
    }

    /// <summary>Fills in the condition. It is seen from <see cref="Play"/> on, or when its object is switched on.</summary>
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
        open.Active = true;
        check.Active = cross.Active = false;
    }

    /// <summary>Stamps the condition as met or not, so that it is heard.</summary>
    public void Play(bool passed)
    {
        Stamp(passed);
        AudioEventWrapper.PostEvent(passed ? passedSound : failedSound);
    }

    /// <summary>The same without a sound.</summary>
    public void Stamp(bool passed)
    {
        Object.Active = true;
        (open.Active, check.Active, cross.Active) = (false, passed, !passed);
        m_content.Colour = passed ? Palette.ink : Palette.softInk;
        m_animator.Play(passed ? success : fail);
    }

    public void SetPool<T>(ElementPool<T> pool) where T : Component, IPoolable => Object.Active = false;

    public void OnRemoved() => Object.Active = false;

    public void OnReturned() => Object.Active = false;
}
