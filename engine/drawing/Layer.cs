namespace Engine;

/// <summary>The 32 layers of objects by name. Cameras and physics queries pick them by a mask with one bit each.</summary>
public static class Layer
{
    public const int AllLayers = -1;

    static readonly string?[] names = new string?[32];

    static Layer() => names[0] = "Default";

    public static void Define(int layer, string name) => names[layer] = name;

    /// <summary>The number of the layer with this name; −1 for an unknown name.</summary>
    public static int Named(string name) => Array.IndexOf(names, name);

    public static int Mask(params ReadOnlySpan<string> layers)
    {
        var mask = 0;
        foreach (var name in layers)
            if (Named(name) is >= 0 and var layer) mask |= 1 << layer;
        return mask;
    }
}
