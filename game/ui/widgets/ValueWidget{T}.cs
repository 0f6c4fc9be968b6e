namespace Varnhold.Skerrywar.UI;

/// <summary>Shows and changes a value that belongs to somebody else, who may refuse.</summary>
public abstract class ValueWidget<T> : Widget
{
    Func<T>? getter;
    Func<T, bool>? setter;

    /// <summary>The owner took a value.</summary>
    public event Action<T>? ValueChanged;

    /// <summary>The value may be another one.</summary>
    public event Action<T>? Refreshed;

    public T Value => getter is null ? default! : getter();

    /// <param name="setter">Says whether the value is taken.</param>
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
        // Where menus are turned over, more is to the left.
        var onwards = Mirror.IsTurned(Transform) ? -direction.X : direction.X;
        if (onwards < 0) StepDown();
        else if (onwards > 0) StepUp();
    }
}
