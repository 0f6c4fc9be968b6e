namespace Varnhold.Skerrywar;

/// <summary>Collects sprites that stay where they are: arrows in a shield, stains on the ground. It borrows what draws them when the first one comes.</summary>
public sealed class SpriteStamperRoot : Component, IIslandWipe
{
    /// <summary>Beyond so many that look alike, the next one takes the place of the oldest.</summary>
    public int capacity = 128;

    /// <summary>It moves, so that nothing about the place can be worked out ahead.</summary>
    public bool loose = true;

    SpriteStamperTrunk? trunk;

    public void Add(StampRecord record)
    {
        if (record.material is null) return;
        if (trunk.Alive() is null)
        {
            trunk = SpriteStamperPool.Get(capacity, loose);
            trunk.Object.SetParent(Object, keepWorldPose: false);
        }
        trunk!.GetStamper(record).Add(record);
    }

    public void Release()
    {
        trunk.Alive()?.Release();
        trunk = null;
    }

    public IEnumerator<GenInfo> OnIslandWipe(Island island)
    {
        Release();
        yield return new("Shedding stuck arrows");
    }
}
