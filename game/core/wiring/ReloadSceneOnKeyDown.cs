namespace Varnhold.Skerrywar;

/// <summary>For developers: begins its scene anew at the press of a key.</summary>
public sealed class ReloadSceneOnKeyDown : Component
{
    public Key reloadKey = Key.R;

    /// <summary>Builds the scene once more.</summary>
    [NotCloned] public Action reload = static () => { };

    protected override void OnUpdate()
    {
        if (Controllers.Keyboard[reloadKey].Pressed) reload();
    }
}
