using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>A grid of triangles without any data of its own: the shader places its vertices by their number.</summary>
sealed class VertexGrid : IDisposable
{
    readonly GL _gl;
    readonly int _across, _up;
    readonly uint _layout, _indices;

    public VertexGrid(GL gl, int across, int up)
    {
        (_gl, _across, _up) = (gl, across, up);
        var indices = new ushort[across * up * 6];
        var at = 0;
        for (var y = 0; y < up; y++)
            for (var x = 0; x < across; x++)
            {
                var vertex = y * (across + 1) + x;
                foreach (var step in stackalloc[] { 0, across + 1, 1, 1, across + 1, across + 2 })
                    indices[at++] = (ushort)(vertex + step);
            }
        _layout = gl.GenVertexArray();
        gl.BindVertexArray(_layout);
        _indices = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _indices);
        gl.BufferData<ushort>(BufferTargetARB.ElementArrayBuffer, indices, BufferUsageARB.StaticDraw);
    }

    public unsafe void Draw(ShaderProgram program)
    {
        program.Set("grid", _across, _up);
        _gl.BindVertexArray(_layout);
        _gl.DrawElements(PrimitiveType.Triangles, (uint)(_across * _up * 6), DrawElementsType.UnsignedShort, null);
    }

    public void Dispose()
    {
        _gl.DeleteVertexArray(_layout);
        _gl.DeleteBuffer(_indices);
    }
}
