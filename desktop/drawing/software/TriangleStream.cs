using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>Joins triangles of many objects, placed in the world, and draws them a few thousand at a time.</summary>
sealed unsafe class TriangleStream : IDisposable
{
    /// <summary>As shaders/instance.glsl reads it, under a pose that changes nothing.</summary>
    [StructLayout(LayoutKind.Sequential)]
    struct Vertex
    {
        public Vector4 NormalAndFinish;
        public Vector3 Position;
        public uint Color, Tint;
        public float Glow, Slots;
    }

    /// <summary>Few enough to stay in the processor's cache.</summary>
    const int MostIndices = 3 * 4000;

    const int DrawsToFlush = 4;

    readonly GL _gl;
    readonly Action _useShader;
    readonly uint _layout, _vertexBuffer, _indexBuffer;
    readonly Vertex[] _vertices = new Vertex[MostIndices];
    readonly ushort[] _indices = new ushort[MostIndices];

    // For each vertex of the mesh that is being added: its place in the stream plus one.
    ushort[] _places = [];
    int _vertexCount, _indexCount, _draws;

    public TriangleStream(GL gl, Action useShader)
    {
        (_gl, _useShader) = (gl, useShader);
        (_layout, _vertexBuffer, _indexBuffer) = (gl.GenVertexArray(), gl.GenBuffer(), gl.GenBuffer());
        gl.BindVertexArray(_layout);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _vertexBuffer);
        gl.BufferData<Vertex>(BufferTargetARB.ArrayBuffer, _vertices, BufferUsageARB.StreamDraw);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _indexBuffer);
        gl.BufferData<ushort>(BufferTargetARB.ElementArrayBuffer, _indices, BufferUsageARB.StreamDraw);
        Describe(0, 3, VertexAttribPointerType.Float, nameof(Vertex.Position));
        Describe(1, 4, VertexAttribPointerType.Float, nameof(Vertex.NormalAndFinish));
        Describe(2, 4, VertexAttribPointerType.UnsignedByte, nameof(Vertex.Color));
        Describe(6, 4, VertexAttribPointerType.UnsignedByte, nameof(Vertex.Tint));
        Describe(7, 2, VertexAttribPointerType.Float, nameof(Vertex.Glow));

        void Describe(uint attribute, int size, VertexAttribPointerType type, string field)
        {
            gl.VertexAttribPointer(attribute, size, type, true, (uint)sizeof(Vertex), (void*)Marshal.OffsetOf<Vertex>(field));
            gl.EnableVertexAttribArray(attribute);
        }
    }

    public void Add(MeshVertex[] vertices, ReadOnlySpan<uint> indices, in Instance instance)
    {
        if (_places.Length < vertices.Length) _places = new ushort[vertices.Length * 2];
        while (!indices.IsEmpty)
        {
            var fitting = Math.Min(indices.Length, MostIndices - _indexCount);
            Append(vertices, indices[..fitting], instance);
            indices = indices[fitting..];
            if (_indexCount == MostIndices) Draw();
        }
    }

    /// <summary>What is still waiting.</summary>
    public void Draw()
    {
        if (_indexCount == 0) return;
        _useShader();
        _gl.BindVertexArray(_layout);
        _gl.VertexAttrib4(3, 1f, 0, 0, 0);
        _gl.VertexAttrib4(4, 0f, 1, 0, 0);
        _gl.VertexAttrib4(5, 0f, 0, 1, 0);
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, _vertexBuffer);
        _gl.BufferSubData<Vertex>(BufferTargetARB.ArrayBuffer, 0, _vertices.AsSpan(0, _vertexCount));
        _gl.BufferSubData<ushort>(BufferTargetARB.ElementArrayBuffer, 0, _indices.AsSpan(0, _indexCount));
        _gl.DrawElements(PrimitiveType.Triangles, (uint)_indexCount, DrawElementsType.UnsignedShort, null);
        // A software renderer's other threads begin to fill pixels only when told, and then do it while we go on. But each time
        // all of them must be woken.
        if (++_draws % DrawsToFlush == 0) _gl.Flush();
        (_vertexCount, _indexCount) = (0, 0);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    void Append(MeshVertex[] vertices, ReadOnlySpan<uint> indices, in Instance instance)
    {
        var pose = instance.Pose;
        var places = _places.AsSpan(0, vertices.Length);
        places.Clear();
        foreach (var index in indices)
        {
            ref var place = ref places[(int)index];
            if (place == 0)
            {
                ref var from = ref vertices[index];
                ref var to = ref _vertices[_vertexCount++];
                // The shader brings the normal to its length.
                var normal = Vector3.TransformNormal(new(from.NormalX, from.NormalY, from.NormalZ), pose);
                to.NormalAndFinish = new(normal, from.Finish);
                to.Position = Vector3.Transform(from.Position, pose);
                to.Color = Unsafe.As<byte, uint>(ref from.Red);
                (to.Tint, to.Glow, to.Slots) = (instance.Tint, instance.Glow, instance.Slots);
                place = (ushort)_vertexCount;
            }
            _indices[_indexCount++] = (ushort)(place - 1);
        }
    }

    public void Dispose()
    {
        _gl.DeleteVertexArray(_layout);
        _gl.DeleteBuffer(_vertexBuffer);
        _gl.DeleteBuffer(_indexBuffer);
    }
}
