namespace Varnhold.Skerrywar;

/// <summary>
/// Collects sprites that stay where they are: arrows in a shield, stains on the ground. With the first one it borrows a
/// <see cref="SpriteStamperTrunk"/>, which draws them.
/// </summary>
public sealed class SpriteStamperRoot : Component, IIslandWipe
{
    /// <summary>The most sprites that look alike. The next one takes the place of the oldest.</summary>
    public int capacity = 128;

    /// <summary>Whether the object moves, so that nothing about the sprites' places can be worked out ahead.</summary>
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
