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

    public LevelNodeEnemy SetReference(VikingReference kind)
    {
        reference = kind;
        iconWidth = face.RectTransform.Rect.Width * kind.size;
        return this;
    }

    /// <summary>Shows the face, once, if the player has met the kind.</summary>
    public bool TryShowHeadshot()
    {
        if (headshotShown || Profile.campaign?.HasSeenRaider(reference!.kind) != true) return false;
        face.sprite = Pictures.Named(Proto.MonsterInfo.Instance.Find((int)reference!.kind)!.Small_Icon);
        face.RectTransform.SizeDelta *= reference.size;
        return headshotShown = true;
    }
}
