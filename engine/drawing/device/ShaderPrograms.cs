using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The compiled variants of all shaders, found by the material to draw.</summary>
sealed class ShaderPrograms(GL gl, GlobalShaderValues globals)
{
    readonly Dictionary<(Shader, string), ShaderProgram> programs = [];
    readonly ConditionalWeakTable<Material, Known> known = [];

    /// <summary>The program that a material was last drawn with, and what that depended on.</summary>
    sealed class Known
    {
        public ShaderProgram? program;
        public Shader? shader;
        public int keywordsVersion, globalsVersion;
    }

    /// <summary>Lets go of all programs, so that they are compiled anew.</summary>
    public void Forget()
    {
        foreach (var program in programs.Values) program.Free();
        programs.Clear();
        known.Clear();
    }

    /// <param name="replacement">A shader in place of the material's own.</param>
    public ShaderProgram Of(Material material, Shader? replacement = null)
    {
        var shader = replacement ?? material.Shader;
        var last = known.GetOrCreateValue(material);
        if (last.shader == shader && last.keywordsVersion == material.KeywordsVersion
            && last.globalsVersion == globals.KeywordsVersion)
            return last.program!;
        (last.shader, last.keywordsVersion, last.globalsVersion) = (shader, material.KeywordsVersion, globals.KeywordsVersion);

        var key = KeyOf(material, shader, out var keywords);
        if (!programs.TryGetValue(key, out last.program))
            programs[key] = last.program = ShaderProgram.Compile(gl, ShaderSource.Of(shader), keywords);
        return last.program;
    }

    /// <summary>Whether something was drawn with the program that a material has now.</summary>
    public bool Know(Material material) =>
        programs.TryGetValue(KeyOf(material, material.Shader, out _), out var program) && program.IsReady;

    (Shader, string) KeyOf(Material material, Shader shader, out SortedSet<string> keywords)
    {
        keywords = ShaderSource.Of(shader).Matching(material.Keywords, globals.Keywords);
        return (shader, string.Join(' ', keywords));
    }
}
