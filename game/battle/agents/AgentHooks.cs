namespace Varnhold.Skerrywar;

// What parts of an agent implement to hear of what happens to it, in the order of the tree.

/// <summary>May soften or cancel a hit before the agent feels it.</summary>
public interface IAttackResponder
{
    void ModifyAttack(ref Attack attack);
}

/// <summary>Told when the squad was healed at a house.</summary>
public interface ITreatResponder
{
    void OnTreatFinish();
}

/// <summary>Changes with the level of the squad.</summary>
public interface ILevelComponent
{
    /// <param name="level">0 and 1 are the first.</param>
    void OnSetLevel(Agent agent, int level);
}

/// <summary>Takes a click on something in the world.</summary>
public interface IClickReceiver
{
    void OnPassedClick(ClickPasser sender, RayHit hit);
}
