using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>The graphics card's copy of a mesh.</summary>
sealed class StoredMesh
{
    public uint Layout, Vertices, Indices;

    /// <summary>Only a mesh that was repainted has its colours in a buffer of their own.</summary>
    public uint Colors;

    public int IndexCount, Version = -1, ColorVersion;
}

/// <summary>Sends meshes to the graphics card when they are first seen or have changed, and forgets those nobody holds.</summary>
sealed unsafe class MeshStore(GL gl) : IDisposable
{
    readonly GpuCopies<Mesh, StoredMesh> _stored = new(
        () => new() { Layout = gl.GenVertexArray(), Vertices = gl.GenBuffer(), Indices = gl.GenBuffer() },
        stored => Delete(gl, stored));
    uint[] _colors = [];

    public StoredMesh Get(Mesh mesh)
    {
        var stored = _stored.Of(mesh);
        if (stored.Version != mesh.Version) Send(mesh, stored);
        else if (stored.ColorVersion != mesh.ColorVersion) SendColors(mesh, stored);
        return stored;
    }

    void Send(Mesh mesh, StoredMesh stored)
    {
        // What has changed once may change every frame.
        var usage = stored.Version < 0 ? BufferUsageARB.StaticDraw : BufferUsageARB.StreamDraw;
        gl.BindVertexArray(stored.Layout);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, stored.Vertices);
        gl.BufferData<MeshVertex>(BufferTargetARB.ArrayBuffer, mesh.Vertices, usage);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, stored.Indices);
        gl.BufferData<uint>(BufferTargetARB.ElementArrayBuffer, mesh.Indices, usage);
        var size = (uint)sizeof(MeshVertex);
        gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, size, (void*)0);
        // Whole numbers: OpenGL 4.2 changed the rule by which signed bytes become parts of 1, and drivers follow either.
        gl.VertexAttribPointer(1, 4, VertexAttribPointerType.Byte, false, size, (void*)12);
        gl.VertexAttribPointer(2, 4, VertexAttribPointerType.UnsignedByte, true, size, (void*)16);
        for (uint i = 0; i < 3; i++) gl.EnableVertexAttribArray(i);
        Instances.EnableIn(gl);
        (stored.IndexCount, stored.Version, stored.ColorVersion) = (mesh.Indices.Length, mesh.Version, mesh.ColorVersion);
    }

    void SendColors(Mesh mesh, StoredMesh stored)
    {
        var vertices = mesh.Vertices;
        if (_colors.Length < vertices.Length) _colors = new uint[vertices.Length];
        for (var i = 0; i < vertices.Length; i++) _colors[i] = Unsafe.As<byte, uint>(ref vertices[i].Red);
        if (stored.Colors == 0) stored.Colors = gl.GenBuffer();
        gl.BindVertexArray(stored.Layout);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, stored.Colors);
        gl.BufferData<uint>(BufferTargetARB.ArrayBuffer, _colors.AsSpan(0, vertices.Length), BufferUsageARB.StreamDraw);
        gl.VertexAttribPointer(2, 4, VertexAttribPointerType.UnsignedByte, true, sizeof(uint), (void*)0);
        stored.ColorVersion = mesh.ColorVersion;
    }

    static void Delete(GL gl, StoredMesh stored)
    {
        gl.DeleteVertexArray(stored.Layout);
        gl.DeleteBuffer(stored.Vertices);
        gl.DeleteBuffer(stored.Indices);
        gl.DeleteBuffer(stored.Colors);
    }

    public void Dispose() => _stored.Dispose();
}
