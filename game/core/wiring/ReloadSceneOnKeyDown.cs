namespace Varnhold.Skerrywar;

/// <summary>For somebody who works on a scene: begins it anew at the press of a key, in place of all that is there.</summary>
public sealed class ReloadSceneOnKeyDown : Component
{
    public Key reloadKey = Key.R;

    protected override void OnUpdate()
    {
        if (Controllers.Keyboard[reloadKey].Pressed) Scenes.Load(Object.Scene!.Name, alone: true);
    }
}
