using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>One thing on a canvas, laid out as shaders/canvas.vert reads it.</summary>
[StructLayout(LayoutKind.Sequential)]
struct CanvasQuad
{
    public Vector2 Origin, Across, Up;
    public float ClipRadius, Kind;
    public Vector4 Source, Clip, Shape, Shadow;
    public uint Tint, Fill, Outline;

    /// <summary>Tells the bound vertex layout where to read, from one quad on.</summary>
    public static unsafe void DescribeTo(GL gl, int first)
    {
        var size = (uint)sizeof(CanvasQuad);
        var start = (byte*)(first * size);
        for (uint i = 0; i < 6; i++) gl.VertexAttribPointer(i, 4, VertexAttribPointerType.Float, false, size, start + i * 16);
        for (uint i = 0; i < 3; i++)
            gl.VertexAttribPointer(6 + i, 4, VertexAttribPointerType.UnsignedByte, true, size, start + 96 + i * 4);
        for (uint i = 0; i < 9; i++)
        {
            gl.EnableVertexAttribArray(i);
            gl.VertexAttribDivisor(i, 1);
        }
    }
}
