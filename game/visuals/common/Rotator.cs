/// <summary>Turns its object about the vertical, by the same angle in each frame.</summary>
public sealed class Rotator : Component
{
    /// <summary>Frames for a whole turn; 0 stands still.</summary>
    public int stepsPerTurn;

    /// <summary>Told when the first turn is done.</summary>
    public BoundEvent onTurned = new();

    int stepCount;

    protected override void OnUpdate()
    {
        if (stepsPerTurn <= 0) return;
        Transform.LocalRotation *= Maths.Euler(0, 360f / stepsPerTurn, 0);
        if (++stepCount == stepsPerTurn) onTurned.Invoke();
    }
}
