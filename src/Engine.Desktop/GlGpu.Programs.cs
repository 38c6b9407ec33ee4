/*
 * Builds OpenGL programs from pairs of shader sources and sets their uniforms. CreateProgram takes
 * a spare of the same sources or else compiles, links and lists the uniforms, whose locations
 * SetUniform needs later. DeleteProgram turns a program into a spare or really deletes it.
 * UseProgram remembers the current program in _program, and SetUniform writes to that one, so
 * UseProgram has to come first.
 */
using Engine.Drawing.Shaders;
using Silk.NET.OpenGL;
using Uniform = Engine.Drawing.Shaders.Uniform;

namespace Engine.Desktop;

// Shader programs and their uniforms. A scene's shaders go with it and come back at the next visit, and some drivers take long to compile
// them. So a deleted program is kept for the next one of the same sources.
public sealed unsafe partial class GlGpu
{
    /// <summary>
    /// Spares stay in here too, so that one taken up again still has its uniforms and sources.
    /// </summary>
    readonly Dictionary<int, (Uniform[] Uniforms, (string, string) Sources)> _programs = [];

    /// <summary>The deleted programs, by their sources.</summary>
    readonly Dictionary<(string Vertex, string Fragment), int> _spares = [];

    /// <summary>
    /// Returns 0 if compiling or linking fails, with the driver's log in errors. A spare comes back
    /// with the uniform values it last had, since OpenGL keeps them in the program.
    /// </summary>
    public int CreateProgram(string vertex, string fragment, out string errors)
    {
        if (_spares.Remove((vertex, fragment), out var spare))
        {
            errors = "";
            return spare;
        }
        var program = _gl.CreateProgram();
        var first = Compile(ShaderType.VertexShader, vertex, out errors);
        var second = errors == "" ? Compile(ShaderType.FragmentShader, fragment, out errors) : 0;
        if (errors == "")
        {
            _gl.AttachShader(program, first);
            _gl.AttachShader(program, second);
            _gl.LinkProgram(program);
            if (_gl.GetProgram(program, ProgramPropertyARB.LinkStatus) == 0) errors = _gl.GetProgramInfoLog(program);
        }
        // A linked program no longer needs its shaders. OpenGL ignores the 0 that stands for a
        // fragment shader never compiled.
        _gl.DeleteShader(first);
        _gl.DeleteShader(second);
        if (errors != "")
        {
            _gl.DeleteProgram(program);
            return 0;
        }
        _programs[(int)program] = (ReadUniforms(program), (vertex, fragment));
        return (int)program;
    }

    public ReadOnlySpan<Uniform> UniformsOf(int program) => _programs[program].Uniforms;

    public void DeleteProgram(int program)
    {
        // One of each is enough. There are two if a shader was loaded again before the old one had gone.
        if (_spares.TryAdd(_programs[program].Sources, program)) return;
        _programs.Remove(program);
        // Otherwise UseProgram would skip its call if this number came up again.
        if (_program == program) _program = 0;
        _gl.DeleteProgram((uint)program);
    }

    public void UseProgram(int program)
    {
        if (_program == program) return;
        _program = program;
        _gl.UseProgram((uint)program);
    }

    /// <summary>
    /// The count for OpenGL is in elements, not floats: 8 floats are 2 of Vector4. An Integer takes
    /// only the first value and drops its fraction. A Texture sets nothing here, as ReadUniforms
    /// has already given it its unit.
    /// </summary>
    public void SetUniform(in Uniform uniform, ReadOnlySpan<float> values)
    {
        var location = uniform.Location;
        fixed (float* first = values)
            switch (uniform.Kind)
            {
                case UniformKind.Float: _gl.Uniform1(location, (uint)values.Length, first); break;
                case UniformKind.Vector2: _gl.Uniform2(location, (uint)values.Length / 2, first); break;
                case UniformKind.Vector3: _gl.Uniform3(location, (uint)values.Length / 3, first); break;
                case UniformKind.Vector4: _gl.Uniform4(location, (uint)values.Length / 4, first); break;
                case UniformKind.Matrix: _gl.UniformMatrix4(location, (uint)values.Length / 16, false, first); break;
                case UniformKind.Integer: _gl.Uniform1(location, (int)values[0]); break;
            }
    }

    uint Compile(ShaderType type, string source, out string errors)
    {
        var shader = _gl.CreateShader(type);
        _gl.ShaderSource(shader, source);
        _gl.CompileShader(shader);
        errors = _gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0 ? _gl.GetShaderInfoLog(shader) : "";
        return shader;
    }

    Uniform[] ReadUniforms(uint program)
    {
        // Uniform1 below writes to the program in use, so a newly built program is also left as
        // the current one.
        UseProgram((int)program);
        var count = _gl.GetProgram(program, ProgramPropertyARB.ActiveUniforms);
        var uniforms = new Uniform[count];
        var unit = 0;
        for (var i = 0; i < count; i++)
        {
            var name = _gl.GetActiveUniform(program, (uint)i, out var size, out var type);
            var location = _gl.GetUniformLocation(program, name);
            var kind = type switch
            {
                UniformType.Float => UniformKind.Float,
                UniformType.FloatVec2 => UniformKind.Vector2,
                UniformType.FloatVec3 => UniformKind.Vector3,
                UniformType.FloatVec4 => UniformKind.Vector4,
                UniformType.FloatMat4 => UniformKind.Matrix,
                UniformType.Sampler2D => UniformKind.Texture,
                _ => UniformKind.Integer,
            };
            // OpenGL names an array by its first element, so "lights[0]" becomes "lights", with
            // its length in size. Texture units count samplers only: a float, a sampler, a vector
            // and a sampler give the samplers units 0 and 1.
            uniforms[i] = new Uniform(name.Replace("[0]", ""), kind, size, location, kind == UniformKind.Texture ? unit : 0);
            if (kind == UniformKind.Texture) _gl.Uniform1(location, unit++);
        }
        return uniforms;
    }
}
