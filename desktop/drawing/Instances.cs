using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>What sets one object apart from the others with its mesh; laid out as shaders/instance.glsl reads it.</summary>
[StructLayout(LayoutKind.Sequential)]
struct Instance
{
    public Vector4 RowX, RowY, RowZ;
    public uint Tint;
    public float Glow, Slots, Unused;

    public readonly Matrix4x4 Pose => Matrix4x4.Transpose(Matrix4x4.Create(RowX, RowY, RowZ, Vector4.UnitW));

    public static Instance Of(in Matrix4x4 pose, Color tint)
    {
        var instance = new Instance { Tint = tint.Pack(), Glow = 1, Slots = -1 };
        instance.SetPose(pose);
        return instance;
    }

    public void SetPose(in Matrix4x4 pose)
    {
        RowX = new(pose.M11, pose.M21, pose.M31, pose.M41);
        RowY = new(pose.M12, pose.M22, pose.M32, pose.M42);
        RowZ = new(pose.M13, pose.M23, pose.M33, pose.M43);
    }
}

/// <summary>The instances of a frame on their way to the graphics card, and how a mesh finds its share of them.</summary>
sealed unsafe class Instances(GL gl) : IDisposable
{
    readonly uint _buffer = gl.GenBuffer();
    Instance[] _data = new Instance[1024];

    public int Count { get; private set; }

    public ref readonly Instance this[int index] => ref _data[index];

    public void Clear() => Count = 0;

    public int Add(ReadOnlySpan<Instance> more)
    {
        var first = Count;
        if (first + more.Length > _data.Length) Array.Resize(ref _data, Math.Max(_data.Length * 2, first + more.Length));
        more.CopyTo(_data.AsSpan(first));
        Count += more.Length;
        return first;
    }

    public void Send()
    {
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer);
        gl.BufferData<Instance>(BufferTargetARB.ArrayBuffer, _data.AsSpan(0, Count), BufferUsageARB.StreamDraw);
    }

    public void Draw(StoredMesh mesh, int first, int count, int mostIndices = int.MaxValue)
    {
        gl.BindVertexArray(mesh.Layout);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer);
        var size = (uint)sizeof(Instance);
        var start = (byte*)(first * size);
        gl.VertexAttribPointer(3, 4, VertexAttribPointerType.Float, false, size, start);
        gl.VertexAttribPointer(4, 4, VertexAttribPointerType.Float, false, size, start + 16);
        gl.VertexAttribPointer(5, 4, VertexAttribPointerType.Float, false, size, start + 32);
        gl.VertexAttribPointer(6, 4, VertexAttribPointerType.UnsignedByte, true, size, start + 48);
        gl.VertexAttribPointer(7, 2, VertexAttribPointerType.Float, false, size, start + 52);
        var indices = (uint)Math.Min(mesh.IndexCount, mostIndices);
        gl.DrawElementsInstanced(PrimitiveType.Triangles, indices, DrawElementsType.UnsignedInt, null, (uint)count);
    }

    /// <summary>Tells the bound vertex layout that these values come once for each object.</summary>
    public static void EnableIn(GL gl)
    {
        for (uint i = 3; i < 8; i++)
        {
            gl.EnableVertexAttribArray(i);
            gl.VertexAttribDivisor(i, 1);
        }
    }

    public void Dispose() => gl.DeleteBuffer(_buffer);
}
