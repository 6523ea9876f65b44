using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>A linked pair of shaders. Its values are set by name; names that it doesn't use are passed over.</summary>
sealed class ShaderProgram : IDisposable
{
    readonly GL _gl;
    readonly uint _program;
    readonly Dictionary<string, int> _places = new(StringComparer.Ordinal);
    readonly Dictionary<string, int> _sizes = new(StringComparer.Ordinal);

    public ShaderProgram(GL gl, string name, string vertexText, string fragmentText, bool isCheap)
    {
        _gl = gl;
        var vertex = Compile(ShaderType.VertexShader, name, ShaderSource.Complete(vertexText, isCheap));
        var fragment = Compile(ShaderType.FragmentShader, name, ShaderSource.Complete(fragmentText, isCheap));
        _program = gl.CreateProgram();
        gl.AttachShader(_program, vertex);
        gl.AttachShader(_program, fragment);
        gl.LinkProgram(_program);
        // As long as they are attached, drivers keep their texts and all that they made of them.
        gl.DetachShader(_program, vertex);
        gl.DetachShader(_program, fragment);
        gl.DeleteShader(vertex);
        gl.DeleteShader(fragment);
        if (gl.GetProgram(_program, ProgramPropertyARB.LinkStatus) == 0)
            throw new CardException($"Shader '{name}': {gl.GetProgramInfoLog(_program)}");

        var scene = gl.GetUniformBlockIndex(_program, "Scene");
        if (scene != uint.MaxValue) gl.UniformBlockBinding(_program, scene, SceneBuffer.Binding);
        ListValues();
    }

    /// <summary>The names of the values it reads, besides textures.</summary>
    public List<string> Values { get; } = [];

    /// <summary>The names of the textures it reads; each has the texture unit of its place in the list.</summary>
    public List<string> Textures { get; } = [];

    public void Use() => _gl.UseProgram(_program);

    /// <summary>For values whose kind only the shader knows: takes as many numbers as it declares.</summary>
    public void SetValue(string name, Vector4 value)
    {
        switch (_sizes[name])
        {
            case 1: Set(name, value.X); break;
            case 2: Set(name, new Vector2(value.X, value.Y)); break;
            case 3: _gl.Uniform3(_places[name], value.X, value.Y, value.Z); break;
            case 4: Set(name, value); break;
        }
    }

    public void Set(string name, int value)
    {
        if (_places.TryGetValue(name, out var place)) _gl.Uniform1(place, value);
    }

    public void Set(string name, int x, int y)
    {
        if (_places.TryGetValue(name, out var place)) _gl.Uniform2(place, x, y);
    }

    public void Set(string name, float value)
    {
        if (_places.TryGetValue(name, out var place)) _gl.Uniform1(place, value);
    }

    public void Set(string name, Vector2 value)
    {
        if (_places.TryGetValue(name, out var place)) _gl.Uniform2(place, value.X, value.Y);
    }

    public void Set(string name, Vector4 value)
    {
        if (_places.TryGetValue(name, out var place)) _gl.Uniform4(place, value.X, value.Y, value.Z, value.W);
    }

    public unsafe void Set(string name, in Matrix4x4 value)
    {
        if (!_places.TryGetValue(name, out var place)) return;
        fixed (Matrix4x4* first = &value) _gl.UniformMatrix4(place, 1, false, (float*)first);
    }

    /// <summary>Binds a texture for one of the program's textures.</summary>
    public void SetTexture(string name, uint texture)
    {
        var unit = Textures.IndexOf(name);
        if (unit < 0) return;
        _gl.ActiveTexture(TextureUnit.Texture0 + unit);
        _gl.BindTexture(TextureTarget.Texture2D, texture);
    }

    public void Dispose() => _gl.DeleteProgram(_program);

    void ListValues()
    {
        _gl.UseProgram(_program);
        var count = _gl.GetProgram(_program, ProgramPropertyARB.ActiveUniforms);
        for (uint i = 0; i < count; i++)
        {
            var name = _gl.GetActiveUniform(_program, i, out _, out var type).Replace("[0]", "");
            var place = _gl.GetUniformLocation(_program, name);
            if (place < 0) continue;
            if (type is UniformType.Sampler2D or UniformType.Sampler2DShadow)
            {
                _gl.Uniform1(place, Textures.Count);
                Textures.Add(name);
            }
            else
            {
                Values.Add(name);
                _places[name] = place;
                _sizes[name] = type switch
                {
                    UniformType.Float => 1,
                    UniformType.FloatVec2 => 2,
                    UniformType.FloatVec3 => 3,
                    UniformType.FloatVec4 => 4,
                    _ => 0,
                };
            }
        }
    }

    uint Compile(ShaderType type, string name, string text)
    {
        var shader = _gl.CreateShader(type);
        _gl.ShaderSource(shader, text);
        _gl.CompileShader(shader);
        if (_gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0)
            throw new CardException($"Shader '{name}' ({type}): {_gl.GetShaderInfoLog(shader)}");
        return shader;
    }
}
