using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>Paints batches: chooses the shader, hands it the values it reads, and draws.</summary>
sealed class MaterialPainter(GL gl, ShaderLibrary shaders, MeshStore meshes, PictureStore pictures, Clothes clothes)
{
    Material? _current;
    ShaderProgram? _program;

    public void Paint(List<Batch> batches, Instances instances)
    {
        _current = null;
        foreach (var batch in batches)
        {
            var mesh = meshes.Get(batch.Mesh);
            if (mesh.IndexCount == 0) continue;
            Choose(batch);
            instances.Draw(mesh, batch.First, batch.Count);
        }
        SetBlending(Blending.Opaque);
    }

    /// <summary>With one shader for all, as for shadows.</summary>
    public void Paint(List<Batch> batches, Instances instances, ShaderProgram program)
    {
        program.Use();
        program.SetPicture("slotColors", clothes.Texture);
        foreach (var batch in batches)
            if (meshes.Get(batch.Mesh) is { IndexCount: > 0 } mesh) instances.Draw(mesh, batch.First, batch.Count);
    }

    void Choose(Batch batch)
    {
        if (ReferenceEquals(batch.Material, _current) && batch.OwnValues is null) return;
        var program = shaders.ForMaterial(batch.Material.Shader);
        if (program != _program || _current is null) program.Use();
        if (_current?.Blending != batch.Material.Blending) SetBlending(batch.Material.Blending);
        // After an object with values of its own the shared ones must be set again.
        (_program, _current) = (program, batch.OwnValues is null ? batch.Material : null);
        SetValues(program, batch.Material.Values, batch.OwnValues);
        program.SetPicture("slotColors", clothes.Texture);
    }

    /// <summary>An object's own value comes before its material's, and that before the one that holds for all.</summary>
    void SetValues(ShaderProgram program, ShaderValues material, ShaderValues? own)
    {
        foreach (var name in program.Values)
        {
            if (own is not null && own.TryGet(name, out var value) || material.TryGet(name, out value)
                || ShaderGlobals.Values.TryGet(name, out value))
                program.SetValue(name, value.IsColor ? Color.FromVector(value.Amount).ToLinear() : value.Amount);
        }
        foreach (var name in program.Pictures)
            if ((own?.GetPicture(name) ?? material.GetPicture(name) ?? ShaderGlobals.Values.GetPicture(name)) is { } picture)
                program.SetPicture(name, pictures.Get(picture));
    }

    void SetBlending(Blending blending)
    {
        if (blending == Blending.Opaque)
        {
            gl.Disable(EnableCap.Blend);
            return;
        }
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, blending == Blending.Additive ? BlendingFactor.One : BlendingFactor.OneMinusSrcAlpha);
    }
}
