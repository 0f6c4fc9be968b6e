namespace Varnhold.Skerrywar;

/// <summary>What a step of a long job reports when it hands control back.</summary>
public readonly record struct GenInfo(string? text, GenInfo.InterruptMode mode = GenInfo.InterruptMode.interruptable)
{
    public enum InterruptMode
    {
        /// <summary>The frame may end here if its time is used up.</summary>
        interruptable = 0,

        /// <summary>The next step follows in the same frame, however long it has taken.</summary>
        nonInterupptable = 1,

        /// <summary>The frame ends here in any case.</summary>
        forceInterrupt = 2,

        /// <summary>The work has failed. Whoever runs the job decides what follows.</summary>
        broken = 3,
    }

    public bool isInterruptable => mode == InterruptMode.interruptable;
    public bool isNonInterruptable => mode == InterruptMode.nonInterupptable;
    public bool isForceInterrupt => mode == InterruptMode.forceInterrupt;
    public bool isBroken => mode == InterruptMode.broken;

    public override string ToString() => $"GenInfo - {text} ({mode})";
}
