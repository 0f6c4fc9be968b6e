namespace Engine;

/// <summary>How far a player does an action in this frame.</summary>
public sealed class ActionState
{
    /// <summary>
    /// A trigger that was pressed counts as held until it is back to this, so that a trembling finger does not press twice.
    /// </summary>
    const float LetGo = 0.35f;

    Side positive, negative;

    internal ActionState(InputAction action) => Action = action;

    public InputAction Action { get; }

    /// <summary>How far the action is done, from −1 to 1; more where a mouse moves it.</summary>
    public float Value => positive.Value - negative.Value;

    /// <summary>The state of a button, or of the positive direction of an axis.</summary>
    public ButtonState Positive => positive.State;

    public ButtonState Negative => negative.State;

    public bool Pressed => Positive.Pressed;

    public bool Held => Positive.Held;

    public bool Released => Positive.Released;

    /// <summary>Told before any update of the frame in which <see cref="Pressed"/> is true.</summary>
    public event Action? JustPressed;

    /// <summary>Told before any update of each frame in which the value is not 0.</summary>
    public event Action<float>? Active;

    internal void Begin()
    {
        positive.Begin();
        negative.Begin();
    }

    internal void Take(Binding binding, Controller controller)
    {
        var value = controller.Value(binding.Control);
        if (value == 0) return;
        // A stick that is tilted already counts at once; a button only from when it goes down.
        var fresh = Action.IsAxis && binding.Control.IsAxis || controller.State(binding.Control).Pressed;
        if (value > 0 == (binding.Pole == Pole.Positive)) positive.Take(Math.Abs(value), fresh);
        else negative.Take(Math.Abs(value), fresh);
    }

    internal void Settle()
    {
        positive.Settle(Action.IsAxis);
        negative.Settle(Action.IsAxis);
    }

    internal void Raise()
    {
        try
        {
            if (Pressed) JustPressed?.Invoke();
            if (Value != 0) Active?.Invoke(Value);
        }
        catch (Exception e) { Log.Exception(e, Action.Name); }
    }

    /// <summary>The strongest of the controls that drive one direction.</summary>
    struct Side
    {
        float strength;
        bool fresh;

        public ButtonState State { get; private set; }

        public readonly float Value => State.Held ? strength : 0;

        public void Begin()
        {
            strength = 0;
            fresh = false;
        }

        public void Take(float value, bool isFresh)
        {
            strength = Math.Max(strength, value);
            fresh |= isFresh;
        }

        public void Settle(bool isAxis)
        {
            var enough = isAxis ? strength > 0 : strength >= (State.Held ? LetGo : Controller.HalfWay);
            State = new(enough && (State.Held || fresh), State.Held);
        }
    }
}
