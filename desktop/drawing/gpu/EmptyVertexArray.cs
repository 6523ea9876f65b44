using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>Draws without any data: the shader knows the vertices by their number.</summary>
sealed class EmptyVertexArray(GL gl) : IDisposable
{
    // Core OpenGL draws nothing without a vertex layout, even an empty one.
    readonly uint _layout = gl.GenVertexArray();

    /// <summary>So many squares.</summary>
    public void Draw(int squares)
    {
        gl.BindVertexArray(_layout);
        gl.DrawArraysInstanced(PrimitiveType.TriangleStrip, 0, 4, (uint)squares);
    }

    /// <summary>One triangle that covers the whole image.</summary>
    public void Draw()
    {
        gl.BindVertexArray(_layout);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }

    public void DrawTriangles(int count)
    {
        gl.BindVertexArray(_layout);
        gl.DrawArrays(PrimitiveType.Triangles, 0, (uint)count * 3);
    }

    public void Dispose() => gl.DeleteVertexArray(_layout);
}
