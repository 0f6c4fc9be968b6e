using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar;

/// <summary>One of the kinds of raiders on a level's card on the map. He has a face as soon as the player has met one like him.</summary>
public sealed class LevelNodeEnemy : ChildComponent<LevelNode>
{
    /// <summary>The picture, which shows some stranger at first.</summary>
    public HeadshotImage face = null!;

    [NotCloned] public VikingReference? reference;

    /// <summary>Room that the picture takes in its row.</summary>
    [NotCloned] public float iconWidth;

    public bool headshotShown { get; private set; }

    /// <summary>How much larger than a man with a sword the raider is.</summary>
    float size => reference!.viking.Transform.LocalScale.X;

    public LevelNodeEnemy SetReference(VikingReference kind)
    {
        reference = kind;
        iconWidth = face.RectTransform.Rect.Width * size;
        return this;
    }

    /// <summary>Shows the face, once, if the player has met the kind.</summary>
    public bool TryShowHeadshot()
    {
        if (headshotShown || Profile.campaign?.HasSeenRaider(reference!.kind) != true) return false;
        face.sprite = Pictures.Named(Proto.MonsterInfo.Instance.Find((int)reference!.kind)!.Small_Icon);
        face.RectTransform.SizeDelta *= size;
        return headshotShown = true;
    }
}
