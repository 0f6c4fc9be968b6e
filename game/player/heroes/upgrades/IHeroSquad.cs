namespace Varnhold.Skerrywar;

/// <summary>A hero's squad in a battle, as far as his upgrades need to know it.</summary>
public interface IHeroSquad
{
    /// <summary>Gives the squad an ability of its own, copied from a template.</summary>
    void AddAbility(SceneObject template, int level);
}
