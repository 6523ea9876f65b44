/*
 * Packs a model's pieces into two blocks of bytes and unpacks them: one with the low, far and tiny
 * forms, one with the full forms. Order alone ties them together, mesh i of the full block
 * belonging to piece i of the other. Each list is its length followed by its items as they lie in
 * memory, without any version, so reading must follow writing step by step. ModelLibrary relies on
 * EndOfStreamException to have a damaged file baked anew.
 */
using System.Runtime.InteropServices;

namespace Keel;

/// <summary>A model's baked meshes as bytes, for the cache. The full forms go into a file of their own.</summary>
static class ModelFile
{
    public static byte[] Write(ModelPiece[] pieces)
    {
        var memory = new MemoryStream();
        var file = new BinaryWriter(memory);
        file.Write(pieces.Length);
        foreach (var (part, variant, forms) in pieces)
        {
            file.Write(part);
            file.Write(variant);
            foreach (var mesh in (Mesh[])[forms.Low, forms.Far, forms.Tiny]) Write(file, mesh);
        }
        return memory.ToArray();
    }

    public static byte[] WriteFull(Mesh[] meshes)
    {
        var memory = new MemoryStream();
        var file = new BinaryWriter(memory);
        file.Write(meshes.Length);
        foreach (var mesh in meshes) Write(file, mesh);
        return memory.ToArray();
    }

    /// <summary>Throws <see cref="EndOfStreamException"/> when the bytes end too early.</summary>
    /// <param name="fullOf">Asked for a piece's full form when that is first wanted.</param>
    public static ModelPiece[] Read(byte[] bytes, Func<int, Mesh> fullOf)
    {
        var file = new BinaryReader(new MemoryStream(bytes));
        var pieces = new ModelPiece[ReadCount(file)];
        for (var i = 0; i < pieces.Length; i++)
        {
            // The index is copied because the lambda runs later, when i has moved on.
            var (index, part, variant) = (i, file.ReadInt32(), file.ReadInt32());
            // Arguments are evaluated from left to right, which reads low, far and tiny in the
            // order they were written.
            pieces[i] = new(part, variant, new(() => fullOf(index), ReadMesh(file), ReadMesh(file), ReadMesh(file)));
        }
        return pieces;
    }

    public static Mesh[] ReadFull(byte[] bytes)
    {
        var file = new BinaryReader(new MemoryStream(bytes));
        return [.. Enumerable.Range(0, ReadCount(file)).Select(_ => ReadMesh(file))];
    }

    static Mesh ReadMesh(BinaryReader file) => new(ReadArray<MeshVertex>(file), ReadArray<uint>(file));

    static void Write(BinaryWriter file, Mesh mesh)
    {
        Write(file, mesh.Vertices);
        Write(file, mesh.Indices);
    }

    static void Write<T>(BinaryWriter file, T[] items) where T : unmanaged
    {
        file.Write(items.Length);
        file.Write(MemoryMarshal.AsBytes(items.AsSpan()));
    }

    static T[] ReadArray<T>(BinaryReader file) where T : unmanaged
    {
        var items = new T[ReadCount(file)];
        file.BaseStream.ReadExactly(MemoryMarshal.AsBytes(items.AsSpan()));
        return items;
    }

    /// <summary>No list is longer than the bytes that are left.</summary>
    static int ReadCount(BinaryReader file)
    {
        // Checked before the array is made, so that a garbled length can't ask for gigabytes. The
        // bound is rough: ten uints with twelve bytes left pass here, and ReadExactly then throws
        // the same exception.
        var count = file.ReadInt32();
        return count >= 0 && count <= file.BaseStream.Length - file.BaseStream.Position
            ? count
            : throw new EndOfStreamException();
    }
}
