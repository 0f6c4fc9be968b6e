namespace Varnhold.Skerrywar;

/// <summary>A <see cref="ConfirmButton"/> for scenes to wire.</summary>
public sealed class ConfirmButtonEvent : ConfirmButton
{
    public BoundEvent onConfirm = new(), onAsk = new(), onAskEnd = new();

    protected override void Confirm()
    {
        base.Confirm();
        onConfirm.Invoke();
    }

    protected override void Arm()
    {
        base.Arm();
        onAsk.Invoke();
    }

    protected override void Disarm()
    {
        base.Disarm();
        onAskEnd.Invoke();
    }
}
