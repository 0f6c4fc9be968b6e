namespace Varnhold.Skerrywar;

/// <summary>Knows the soldier's own place in the squad's formation.</summary>
public sealed class EnglishFormationAgent : AgentComponent
{
    /// <summary>A place for one soldier. Two soldiers may exchange theirs.</summary>
    public sealed class FormationSlot(EnglishFormationAgent owner, NavPos navPos)
    {
        /// <summary>From the middle of the formation, level.</summary>
        public Vector3 offset;

        public NavPos navPos = navPos;

        /// <summary>Where who stands here looks.</summary>
        public Vector3 forward = Vector3.UnitZ;

        /// <summary>Away from slots that are too near; only while they are being put right.</summary>
        public Vector3 lastMove;

        /// <summary>Its owner has come and turned to where he is to look.</summary>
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

    /// <summary>Leads to the own place instead, where that is near and no wall stands between.</summary>
    public void SampleSlot(NavPos place, ref Vector3 direction, ref float distance)
    {
        if (!Enabled || distance >= reach || !place.TriCast(slot.navPos)) return;
        var way = slot.navPos.position - place.position;
        distance = way.Length();
        direction = way.ClampMagnitude(1);
    }
}
