namespace Varnhold.Skerrywar.UI;

/// <summary>A dot. It is lit while one of its own conditions holds, or a dot below it is lit.</summary>
/// <param name="id">Tells the dots of one kind of buttons apart.</param>
public sealed class RedPointNode(SceneObject badge, long id)
{
    sealed class Answer
    {
        public readonly List<Delegate> predicates = [];
        public bool isMet;
    }

    readonly Dictionary<RedPointCondition, Answer> answers = [];
    readonly List<RedPointNode> children = [];
    RedPointNode? parent;

    public long id { get; } = id;

    public bool lit { get; private set; }

    /// <summary>Shown exactly while the dot is lit. The button of a screen that opens again brings another one.</summary>
    public SceneObject? badge
    {
        get => field.Alive();
        set
        {
            field = value;
            value?.Active = lit;
        }
    } = badge;

    public void AddChild(RedPointNode child)
    {
        children.Add(child);
        child.parent = this;
    }

    /// <summary>Adds a question. It takes the place of an earlier one that the same method has asked.</summary>
    /// <param name="predicate">Takes nothing, or the dot's id.</param>
    internal void AddPredicate(RedPointCondition condition, Delegate predicate)
    {
        if (!answers.TryGetValue(condition, out var answer)) answers[condition] = answer = new();
        answer.predicates.RemoveAll(known => known.Method == predicate.Method);
        answer.predicates.Add(predicate);
    }

    public void Evaluate(RedPointCondition condition)
    {
        if (!answers.TryGetValue(condition, out var answer)) return;
        answer.isMet = answer.predicates.Exists(ask => ask is Func<long, bool> one ? one(id) : ((Func<bool>)ask)());
        Refresh();
    }

    public void EvaluateAll()
    {
        foreach (var condition in answers.Keys) Evaluate(condition);
    }

    /// <summary>Shows or hides the dot. A change climbs up the tree until it makes no difference.</summary>
    public void Refresh()
    {
        var before = lit;
        lit = answers.Values.Any(static answer => answer.isMet) || children.Exists(static child => child.lit);
        if (lit == before) return;
        badge?.Active = lit;
        parent?.Refresh();
    }

    public void Detach()
    {
        parent?.children.Remove(this);
        parent?.Refresh();
        parent = null;
    }
}
