namespace Varnhold.Skerrywar;

/// <summary>A batched sprite whose scale and colour are animated.</summary>
public sealed class UpdatingBatchedSprite : BatchedSprite
{
    public bool updateScale = true, updateColor = true;

    protected override void OnLateUpdate()
    {
        if (updateScale) RefreshScale();
        if (updateColor) RefreshColor();
    }
}
