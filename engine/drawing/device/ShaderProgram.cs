using System.Text;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>One variant of a shader, ready to draw. It remembers its values and sends only what differs.</summary>
sealed unsafe class ShaderProgram
{
    /// <summary>Drawn where a shader is missing or does not compile.</summary>
    const string standIn = """
        #ifdef VERTEX
        layout(location = 0) in vec3 position;
        uniform mat4 _ObjectToWorld, _ViewProjection;
        void main() { gl_Position = _ViewProjection * _ObjectToWorld * vec4(position, 1); }
        #else
        out vec4 result;
        void main() { result = vec4(1, 0, 1, 1); }
        #endif
        """;

    const int LongestName = 128;

    struct Uniform
    {
        public int Id, Location, Unit;
        public UniformType Type;
        public Vector4 Vector, Default;
        public Matrix4x4 Matrix;
    }

    readonly GL gl;
    readonly uint program;
    readonly Uniform[] uniforms;

    ShaderProgram(GL gl, uint program, RenderState state)
    {
        this.gl = gl;
        this.program = program;
        State = state;
        uniforms = FindUniforms();
    }

    public RenderState State { get; }

    /// <summary>Whether something was drawn with it, so that the driver has finished it.</summary>
    public bool IsReady { get; private set; }

    public static ShaderProgram Compile(GL gl, ShaderSource source, IReadOnlySet<string> keywords)
    {
        var problem = source.Problem;
        if (problem is null)
        {
            var defines = string.Concat(keywords.Select(k => $"#define {k}\n"));
            var program = source.HasFewCorners && Device.IsProcessor(gl) ? LinkWithConstants(gl, defines, source.Text, out _) : 0;
            if (program == 0) program = Link(gl, defines, source.Text, out problem);
            if (program != 0) return new(gl, program, source.StateWith(keywords));
            problem = source.Locate(problem!);
        }
        Log.Error(problem);
        return new(gl, Link(gl, "", standIn, out _), new(Blend.None, Cull.None, Depth.On, RenderState.Solid));
    }

    /// <summary>Compiles a program on the device. 0 if it does not compile.</summary>
    public static uint Link(GL gl, string defines, string text, out string complaints) => Link(gl, defines, text, text, out complaints);

    /// <summary>The same, but corners bring along the constants. 0 as well if these are too many.</summary>
    internal static uint LinkWithConstants(GL gl, string defines, string text, out string complaints) =>
        Link(gl, defines, CornerConstants.ForCorners(text), CornerConstants.ForPixels(text), out complaints);

    /// <param name="corners">The text for the stage that works on corners.</param>
    /// <param name="pixels">The text for the other stage.</param>
    static uint Link(GL gl, string defines, string corners, string pixels, out string complaints)
    {
        var program = gl.CreateProgram();
        complaints = "";
        foreach (var (stage, name, text) in ((ShaderType, string, string)[])[(ShaderType.VertexShader, "VERTEX", corners),
            (ShaderType.FragmentShader, "FRAGMENT", pixels)])
        {
            var shader = gl.CreateShader(stage);
            // The texts are handed over as bytes here and below, since Silk takes long to convert its first text.
            var source = Encoding.UTF8.GetBytes($"#version 330 core\n#define {name}\n{defines}{text}");
            fixed (byte* start = source)
            {
                var (from, length) = ((nint)start, source.Length);
                gl.ShaderSource(shader, 1, (byte**)&from, &length);
            }
            gl.CompileShader(shader);
            if (gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0 && complaints == "") complaints = gl.GetShaderInfoLog(shader);
            gl.AttachShader(program, shader);
            gl.DeleteShader(shader);
        }
        if (complaints == "")
        {
            gl.LinkProgram(program);
            if (gl.GetProgram(program, ProgramPropertyARB.LinkStatus) != 0) return program;
            complaints = gl.GetProgramInfoLog(program);
        }
        gl.DeleteProgram(program);
        return 0;
    }

    public void Free() => gl.DeleteProgram(program);

    Uniform[] FindUniforms()
    {
        gl.UseProgram(program);
        var found = new List<Uniform>();
        var units = 0;
        var count = gl.GetProgram(program, ProgramPropertyARB.ActiveUniforms);
        var letters = stackalloc byte[LongestName];
        for (uint i = 0; i < count; i++)
        {
            uint length;
            int size;
            UniformType type;
            gl.GetActiveUniform(program, i, LongestName, &length, &size, &type, letters);
            var uniform = new Uniform
            {
                Id = Shader.Id(Encoding.UTF8.GetString(letters, (int)length)),
                Location = gl.GetUniformLocation(program, letters), Type = type,
            };
            if (type == UniformType.Sampler2D)
            {
                uniform.Unit = units++;
                gl.Uniform1(uniform.Location, uniform.Unit);
            }
            else if (type != UniformType.FloatMat4) gl.GetUniform(program, uniform.Location, (float*)&uniform.Default);
            uniform.Vector = uniform.Default;
            found.Add(uniform);
        }
        return [.. found];
    }

    /// <summary>
    /// Makes this the program to draw with. A value comes from the first set that has it, or stays as the shader's text has it.
    /// </summary>
    public void Use(Device device, ShaderValues own, ShaderValues? properties, ShaderValues material)
    {
        gl.UseProgram(program);
        IsReady = true;
        for (var i = 0; i < uniforms.Length; i++)
        {
            ref var uniform = ref uniforms[i];
            var holder = own.Has(uniform.Id) ? own
                : properties is not null && properties.Has(uniform.Id) ? properties
                : material.Has(uniform.Id) ? material
                : device.Globals.Has(uniform.Id) ? device.Globals : null;
            if (uniform.Type == UniformType.Sampler2D) device.Bind(holder?.GetTexture(uniform.Id), uniform.Unit);
            else if (uniform.Type == UniformType.FloatMat4) Send(ref uniform, holder?.GetMatrix(uniform.Id) ?? Matrix4x4.Identity);
            else Send(ref uniform, holder?.GetVector(uniform.Id) ?? uniform.Default);
        }
    }

    /// <summary>
    /// A matrix goes over as it lies in memory: its rows become the shader's columns, so there it stands before the vector.
    /// </summary>
    void Send(ref Uniform uniform, in Matrix4x4 matrix)
    {
        if (uniform.Matrix.Equals(matrix)) return;
        uniform.Matrix = matrix;
        fixed (Matrix4x4* values = &uniform.Matrix) gl.UniformMatrix4(uniform.Location, 1, false, (float*)values);
    }

    void Send(ref Uniform uniform, Vector4 value)
    {
        if (uniform.Vector.Equals(value)) return;
        uniform.Vector = value;
        switch (uniform.Type)
        {
            case UniformType.Float: gl.Uniform1(uniform.Location, value.X); break;
            case UniformType.FloatVec2: gl.Uniform2(uniform.Location, value.X, value.Y); break;
            case UniformType.FloatVec3: gl.Uniform3(uniform.Location, value.X, value.Y, value.Z); break;
            case UniformType.FloatVec4: gl.Uniform4(uniform.Location, value.X, value.Y, value.Z, value.W); break;
            default: gl.Uniform1(uniform.Location, (int)value.X); break;
        }
    }
}
