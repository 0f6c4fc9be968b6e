namespace Varnhold.Skerrywar.UI;

/// <summary>Shows and changes a value that belongs to somebody else, who may refuse.</summary>
public abstract class ValueWidget<T> : Widget
{
    Func<T>? getter;
    Func<T, bool>? setter;

    /// <summary>Heard when the owner has taken a new value.</summary>
    public event Action<T>? ValueChanged;

    /// <summary>Heard when the row shows its value anew, which may have changed.</summary>
    public event Action<T>? Refreshed;

    public T Value => getter is null ? default! : getter();

    /// <param name="setter">Gives the new value to its owner. It says whether the owner takes it.</param>
    public void Init(Words words, Func<T>? getter, Func<T, bool>? setter)
    {
        (this.getter, this.setter) = (getter, setter);
        Init(words);
        if (Get<UINavigable>() is { } own) own.navigationConsumed += OnNavigate;
    }

    public void TrySetValue(T value)
    {
        if (!EqualityComparer<T>.Default.Equals(value, Value) && setter?.Invoke(value) == true)
        {
            UiSounds.Post(ConfirmSound);
            ValueChanged?.Invoke(value);
        }
        else UiSounds.Post(FailSound);
    }

    public override void Refresh()
    {
        base.Refresh();
        Refreshed?.Invoke(Value);
    }

    public virtual void StepDown() => UiSounds.Post(FailSound);

    public virtual void StepUp() => UiSounds.Post(FailSound);

    void OnNavigate(Vector2 direction)
    {
        // In a mirrored menu, larger values lie to the left.
        var onwards = Mirror.IsTurned(Transform) ? -direction.X : direction.X;
        if (onwards < 0) StepDown();
        else if (onwards > 0) StepUp();
    }
}
