namespace Varnhold.Skerrywar;

/// <summary>Knows the soldier's own place in the squad's formation.</summary>
public sealed class EnglishFormationAgent : AgentComponent
{
    /// <summary>A place for one soldier. Two soldiers may exchange theirs.</summary>
    public sealed class FormationSlot(EnglishFormationAgent owner, NavPos navPos)
    {
        /// <summary>The way from the middle of the formation to the slot, level.</summary>
        public Vector3 offset;

        public NavPos navPos = navPos;

        /// <summary>Where the soldier in this slot looks.</summary>
        public Vector3 forward = Vector3.UnitZ;

        /// <summary>The push away from slots that are too near, while the formation is being put right.</summary>
        public Vector3 lastMove;

        /// <summary>Whether the slot's owner has arrived and turned to where he is to look.</summary>
        public bool settled;

        public EnglishFormationAgent owner = owner;
    }

    /// <summary>Nearer than this to where the squad goes, a soldier heads for his own place.</summary>
    public const float reach = 2;

    /// <summary>How easily his own people push the soldier aside, compared with others.</summary>
    public float movability = 1;

    public FormationSlot slot { get; private set; } = null!;

    public EnglishPatherAgent? pather { get; private set; }

    protected override void Setup()
    {
        pather = Get<EnglishPatherAgent>();
        slot = new(this, GetAgent()!.navPos);
    }

    public static void SwapSlots(EnglishFormationAgent a, EnglishFormationAgent b)
    {
        (a.slot, b.slot) = (b.slot, a.slot);
        (a.slot.owner, b.slot.owner) = (a, b);
    }

    /// <summary>
    /// Changes a way to the squad's spot into one to the soldier's own place, where that is near and no wall stands between.
    /// </summary>
    public void SampleSlot(NavPos place, ref Vector3 direction, ref float distance)
    {
        if (!Enabled || distance >= reach || !place.TriCast(slot.navPos)) return;
        var way = slot.navPos.position - place.position;
        distance = way.Length();
        direction = way.ClampMagnitude(1);
    }
}
