using System.Runtime.InteropServices;

namespace Keel;

/// <summary>A model's baked meshes as bytes, for the cache.</summary>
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
            foreach (var mesh in forms.Meshes)
            {
                Write(file, mesh.Vertices);
                Write(file, mesh.Indices);
            }
        }
        return memory.ToArray();
    }

    /// <summary>Throws <see cref="EndOfStreamException"/> when the bytes end too early.</summary>
    public static ModelPiece[] Read(byte[] bytes)
    {
        var file = new BinaryReader(new MemoryStream(bytes));
        var pieces = new ModelPiece[ReadCount(file)];
        for (var i = 0; i < pieces.Length; i++)
            pieces[i] = new(file.ReadInt32(), file.ReadInt32(), ModelForms.Make(_ => ReadMesh(file)));
        return pieces;
    }

    static Mesh ReadMesh(BinaryReader file) => new(ReadArray<MeshVertex>(file), ReadArray<uint>(file));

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
        var count = file.ReadInt32();
        return count >= 0 && count <= file.BaseStream.Length - file.BaseStream.Position
            ? count
            : throw new EndOfStreamException();
    }
}
