using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The compiled variants of all shaders, found by the material to draw.</summary>
sealed class ShaderPrograms(GL gl)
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

    /// <param name="replacement">A shader in place of the material's own.</param>
    public ShaderProgram Of(Material material, Shader? replacement = null)
    {
        var shader = replacement ?? material.Shader;
        var last = known.GetOrCreateValue(material);
        if (last.shader == shader && last.keywordsVersion == material.KeywordsVersion
            && last.globalsVersion == Shader.Globals.KeywordsVersion)
            return last.program!;
        (last.shader, last.keywordsVersion, last.globalsVersion) = (shader, material.KeywordsVersion, Shader.Globals.KeywordsVersion);

        var source = ShaderSource.Of(shader);
        var keywords = source.Matching(material.Keywords, Shader.Globals.Keywords);
        var key = (shader, string.Join(' ', keywords));
        if (!programs.TryGetValue(key, out last.program)) programs[key] = last.program = ShaderProgram.Compile(gl, source, keywords);
        return last.program;
    }
}
