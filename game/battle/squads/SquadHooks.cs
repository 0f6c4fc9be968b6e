namespace Varnhold.Skerrywar;

// What parts of a squad implement to take part in its life.

/// <summary>Gets ready together with its squad.</summary>
public interface ISquadSetup
{
    void SquadSetup(Squad squad);
}

/// <summary>Gets ready once the squad has its hero.</summary>
public interface ISquadHeroSetup
{
    void SquadHeroSetup(Squad squad);
}

/// <summary>Told when the squad has killed somebody.</summary>
public interface IKillListener
{
    void OnKill(Agent victim);
}
