using System.Numerics;
using System.Runtime.InteropServices;

namespace Keel;

/// <summary>A baked model as bytes, for the cache.</summary>
static class ModelFile
{
    public static byte[] Write(Model model)
    {
        var memory = new MemoryStream();
        var file = new BinaryWriter(memory);
        Write(file, (ModelForms)model);
        file.Write(model.Parts.Length);
        foreach (var part in model.Parts)
        {
            file.Write(part.Name);
            file.Write(part.Parent);
            Write(file, part.Pivot);
            Write(file, (ModelForms)part);
        }
        Write(file, model.Lamps);
        Write(file, model.Smokes);
        file.Write(model.Anchors.Length);
        foreach (var anchor in model.Anchors)
        {
            file.Write(anchor.Name);
            file.Write(anchor.Part);
            Write(file, anchor.Position);
            file.Write(anchor.Turn);
        }
        return memory.ToArray();
    }

    /// <summary>Throws <see cref="EndOfStreamException"/> when the bytes end too early.</summary>
    public static Model Read(string name, byte[] bytes)
    {
        var file = new BinaryReader(new MemoryStream(bytes));
        var (full, low, far) = ReadForms(file);
        var parts = new ModelPart[ReadCount(file)];
        for (var i = 0; i < parts.Length; i++)
        {
            var (partName, parent, pivot) = (file.ReadString(), file.ReadInt32(), ReadVector(file));
            var forms = ReadForms(file);
            parts[i] = new()
            {
                Name = partName,
                Parent = parent,
                Pivot = pivot,
                Full = forms.Full,
                Low = forms.Low,
                Far = forms.Far,
            };
        }
        var (lamps, smokes) = (ReadArray<Vector3>(file), ReadArray<Vector3>(file));
        var anchors = new ModelAnchor[ReadCount(file)];
        for (var i = 0; i < anchors.Length; i++)
            anchors[i] = new(file.ReadString(), file.ReadInt32(), ReadVector(file), file.ReadSingle());
        return new()
        {
            Name = name,
            Full = full,
            Low = low,
            Far = far,
            Parts = parts,
            Lamps = lamps,
            Smokes = smokes,
            Anchors = anchors,
        };
    }

    static void Write(BinaryWriter file, ModelForms forms)
    {
        foreach (var mesh in new[] { forms.Full, forms.Low, forms.Far })
        {
            Write(file, mesh.Vertices);
            Write(file, mesh.Indices);
        }
    }

    static (Mesh Full, Mesh Low, Mesh Far) ReadForms(BinaryReader file) => (ReadMesh(file), ReadMesh(file), ReadMesh(file));

    static Mesh ReadMesh(BinaryReader file) => new(ReadArray<MeshVertex>(file), ReadArray<uint>(file));

    static void Write(BinaryWriter file, Vector3 vector) =>
        file.Write(MemoryMarshal.AsBytes(new ReadOnlySpan<Vector3>(in vector)));

    static Vector3 ReadVector(BinaryReader file) => new(file.ReadSingle(), file.ReadSingle(), file.ReadSingle());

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
