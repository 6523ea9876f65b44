using System.Numerics;

namespace Keel;

/// <param name="Signs">The shapes that must still be seen from afar.</param>
sealed record LitPiece(int Part, int Variant, List<LitFace> Faces, HashSet<int> Signs);

/// <summary>Turns a model's text into meshes: shapes, a slight bend of everything, baked light, several forms.</summary>
sealed class ModelBaker(ModelTexts texts, string name)
{
    const int FarTriangles = 1500;

    readonly ModelItem _text = texts.Get(name);

    /// <summary>The bare body comes first.</summary>
    public ModelPiece[] Bake()
    {
        var isLarge = _text.Flag("large");
        var far = Bake(Detail.Far);
        var low = Bake(Detail.Low);
        // A landmark still fills much of the window at the distance where a house has shrunk to its far form.
        List<LitPiece>[] forms = [Bake(Detail.Full), low, isLarge ? low : far, TinyForm.Of(far)];
        var layout = texts.LayoutOf(name);
        return [.. far.Select((piece, i) => new ModelPiece(piece.Part, piece.Variant,
            ModelForms.Make(detail => ToMesh(forms[(int)detail][i].Faces, layout.PositionOf(piece.Part)))))];
    }

    List<LitPiece> Bake(Detail detail)
    {
        var sketch = new Sketch(detail, texts.Palette);
        var builder = new ModelBuilder(texts, sketch);
        var seed = ModelItem.Mix((uint)_text.Whole("seed", 0), name);
        var bend = _text.Number("bend", 0.035f) * _text.Number("scale", 1);
        var floor = _text.Text("floor") == "none" ? float.NegativeInfinity : _text.Number("floor", 0);
        builder.AddModel(_text, seed);
        _text.RefuseWhatWasNotAsked();

        var faces = sketch.Faces.Select(face => Bend(face, bend, seed)).ToArray();
        List<LitPiece> baked = [];
        Face[] bare = [];
        foreach (var pieces in builder.Pieces.GroupBy(piece => piece.Variant))
        {
            // A variant is lit together with the bare model alone: nobody knows what else will be worn with it.
            var start = pieces.First().Start;
            var own = faces[start..pieces.Last().End];
            var lit = new Shading(own, bare, floor, detail) { Decks = detail == Detail.Far ? [] : builder.DeckShapes }.Run();
            while (detail == Detail.Far && TryDropSmallest(own, lit, builder.Signs))
                lit = new Shading(own, bare, floor, detail).Run();
            foreach (var (part, variant, from, to) in pieces)
                baked.Add(new(part, variant, [.. lit[(from - start)..(to - start)].SelectMany(cuts => cuts)], builder.Signs));
            if (pieces.Key == ModelPiece.Bare) bare = own;
        }
        return baked;
    }

    /// <summary>
    /// Takes away the shapes that show least for their triangles, until the far form is small enough. What stood behind them
    /// may now be seen: the light is to be baked again.
    /// </summary>
    static bool TryDropSmallest(Face[] faces, List<LitFace>[] lit, HashSet<int> signs)
    {
        var shapes = lit.Where(pieces => pieces.Count > 0).GroupBy(pieces => pieces[0].Face.Shape)
            .Select(group => (Shape: group.Key, Triangles: group.Sum(Triangles), Weight: group.Sum(Weight)))
            .OrderBy(shape => shape.Weight / shape.Triangles).ThenBy(shape => shape.Shape).ToArray();
        var tooMany = shapes.Sum(shape => shape.Triangles) - FarTriangles;
        if (tooMany <= 0) return false;

        var dropped = new HashSet<int>();
        foreach (var shape in shapes)
        {
            if (tooMany <= 0) break;
            dropped.Add(shape.Shape);
            tooMany -= shape.Triangles;
        }
        for (var i = 0; i < faces.Length; i++)
            if (dropped.Contains(faces[i].Shape)) faces[i] = default;
        return true;

        static int Triangles(List<LitFace> pieces) => pieces.Sum(piece => piece.Face.VertexCount - 2);

        float Weight(List<LitFace> pieces) => pieces.Sum(piece => piece.Face.Span.Length() * Importance(piece.Face));

        int Importance(Face face) => signs.Contains(face.Shape) ? 100 : face.Pigment.Finish > 0 ? 8 : 1;
    }

    static Mesh ToMesh(List<LitFace> lit, Vector3 origin)
    {
        var vertices = new List<MeshVertex>();
        var indices = new List<uint>();
        foreach (var (face, light) in lit)
        {
            var first = (uint)vertices.Count;
            var colour = Vector3.Clamp(face.Pigment.Rgb, Vector3.Zero, Vector3.One) * 255;
            for (var k = 0; k < face.VertexCount; k++)
                vertices.Add(new()
                {
                    Position = face[k] - origin,
                    Normal = face.Span.Direction(),
                    Finish = face.Pigment.Finish,
                    Red = (byte)colour.X,
                    Green = (byte)colour.Y,
                    Blue = (byte)colour.Z,
                    Openness = (byte)(light[k] * 255),
                });
            indices.AddRange([first, first + 1, first + 2]);
            if (face.IsQuad) indices.AddRange([first, first + 2, first + 3]);
        }
        return vertices.Count == 0 ? Mesh.Empty : new([.. vertices], [.. indices]);
    }

    /// <summary>Nothing here was built with a spirit level.</summary>
    static Face Bend(Face face, float by, uint seed)
    {
        if (by <= 0) return face;
        var phase = seed % 1000 * 0.01f;
        return face with { A = Move(face.A), B = Move(face.B), C = Move(face.C), D = Move(face.D) };

        Vector3 Move(Vector3 p) => p + by * 0.5f * new Vector3(
            MathF.Sin(p.Y * 1.3f + phase) + MathF.Sin(p.Z * 0.9f + phase * 1.7f),
            MathF.Sin(p.X * 1.1f + phase * 2.3f) + MathF.Sin(p.Z * 0.8f + phase),
            MathF.Sin(p.Y * 1.2f + phase * 1.3f) + MathF.Sin(p.X * 0.7f + phase * 0.6f));
    }
}
