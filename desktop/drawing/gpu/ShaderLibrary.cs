using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>The shaders by name, compiled when they are first needed.</summary>
sealed class ShaderLibrary(GL gl, bool isCheap) : IDisposable
{
    readonly Dictionary<(string, string), ShaderProgram> _programs = [];

    /// <summary>
    /// Of a material. One whose shader is missing or broken is reported once and painted as an ordinary surface.
    /// </summary>
    public ShaderProgram ForMaterial(string name)
    {
        if (_programs.TryGetValue(("", name), out var known)) return known;
        // Only the cheap shaders have a simpler way to draw what is distant.
        if (name == "distant" && !isCheap) return ForMaterial("surface");
        var vertex = ShaderSource.Find($"{name}.vert", isCheap) is null ? "surface" : name;
        ShaderProgram program;
        try { program = Get(vertex, name); }
        catch (Exception error) when (name != "surface")
        {
            Log.Exception(error);
            program = Get("surface", "surface");
        }
        return _programs[("", name)] = program;
    }

    public ShaderProgram Get(string name) => Get(name, name);

    public ShaderProgram Get(string vertex, string fragment)
    {
        if (_programs.TryGetValue((vertex, fragment), out var known)) return known;
        return _programs[(vertex, fragment)] =
            new(gl, $"{vertex} + {fragment}", Text($"{vertex}.vert"), Text($"{fragment}.frag"), isCheap);
    }

    string Text(string name) =>
        ShaderSource.Find(name, isCheap) ?? throw new FileNotFoundException($"There is no shader '{name}'");

    public void Dispose()
    {
        foreach (var program in _programs.Values.Distinct()) program.Dispose();
    }
}
