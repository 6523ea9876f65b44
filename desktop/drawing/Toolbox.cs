using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>What all painters of one quality level share.</summary>
sealed class Toolbox : IDisposable
{
    public Toolbox(GL gl, QualityLevel level)
    {
        (Gl, Level) = (gl, level);
        Shaders = new(gl, level.IsCheap);
        Meshes = new(gl);
        Textures = new(gl);
        SlotColors = new(gl);
        Scene = new(gl);
        Materials = new(gl, Shaders, Meshes, Textures, SlotColors);
    }

    public GL Gl { get; }
    public QualityLevel Level { get; }
    public ShaderLibrary Shaders { get; }
    public MeshStore Meshes { get; }
    public TextureStore Textures { get; }
    public SlotColorTexture SlotColors { get; }
    public SceneBuffer Scene { get; }
    public MaterialPainter Materials { get; }

    public void Dispose()
    {
        Shaders.Dispose();
        Meshes.Dispose();
        Textures.Dispose();
        SlotColors.Dispose();
        Scene.Dispose();
    }
}
