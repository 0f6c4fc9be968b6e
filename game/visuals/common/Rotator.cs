/// <summary>Turns its object about the vertical by the same angle in each frame: by less in slow motion, not at all in a pause.</summary>
public sealed class Rotator : Component
{
    /// <summary>Frames for a whole turn; 0 stands still.</summary>
    public int stepsPerTurn;

    /// <summary>Told when the first turn is done.</summary>
    public BoundEvent onTurned = new();

    /// <summary>Frames that the object has turned for. One in slow motion counts less.</summary>
    float stepCount;

    protected override void OnUpdate()
    {
        if (stepsPerTurn <= 0) return;
        Transform.LocalRotation *= Maths.Euler(0, 360 * Time.Scale / stepsPerTurn, 0);
        var before = stepCount;
        stepCount += Time.Scale;
        if (before < stepsPerTurn && stepCount >= stepsPerTurn) onTurned.Invoke();
    }
}
