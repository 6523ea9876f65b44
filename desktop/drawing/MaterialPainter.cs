using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>Paints batches: chooses the shader, hands it the values it reads, and draws.</summary>
sealed class MaterialPainter(GL gl, ShaderLibrary shaders, MeshStore meshes, TextureStore textures, SlotColorTexture slotColors)
{
    Material? _current;
    ShaderProgram? _program;

    /// <summary>Textures that belong to the frame and not to a material, by the names that shaders give them.</summary>
    public Dictionary<string, uint> SharedTextures { get; } = new() { ["slotColors"] = slotColors.Texture };

    public void PaintOpaque(Batches batches) => Paint(batches.Opaque, batches.Instances);

    /// <summary>
    /// Until it is turned off, what looks away isn't painted: that spares half of the triangles, and the two sides of a sail,
    /// which lie in one plane, don't flicker through each other.
    /// </summary>
    public void CullBacks(View view)
    {
        gl.Enable(EnableCap.CullFace);
        gl.FrontFace(view.IsFlipped ? FrontFaceDirection.Ccw : FrontFaceDirection.CW);
    }

    public void PaintSeeThrough(Batches batches)
    {
        if (batches.SeeThrough.Count == 0) return;
        gl.DepthMask(false);
        Paint(batches.SeeThrough, batches.Instances);
        gl.DepthMask(true);
    }

    /// <summary>All that is opaque with one shader, as for shadows.</summary>
    public void PaintOpaque(Batches batches, ShaderProgram program, int mostIndices = int.MaxValue)
    {
        Use(program);
        foreach (var batch in batches.Opaque)
            if (meshes.Get(batch.Mesh) is { IndexCount: > 0 } mesh)
                batches.Instances.Draw(mesh, batch.First, batch.Count, mostIndices);
    }

    /// <summary>Makes the program current and gives it the frame's textures.</summary>
    public void Use(ShaderProgram program)
    {
        program.Use();
        foreach (var name in program.Textures)
            if (SharedTextures.TryGetValue(name, out var texture)) program.SetTexture(name, texture);
    }

    /// <summary>A material over the image, without a mesh.</summary>
    public void PaintScreen(ShaderProgram program, Material material, EmptyVertexArray screen)
    {
        gl.Disable(EnableCap.DepthTest);
        program.Use();
        SetValues(program, material.Values, null);
        SetBlending(material.Blending);
        screen.Draw();
        SetBlending(Blending.Opaque);
    }

    void Paint(List<Batch> batches, Instances instances)
    {
        _current = null;
        foreach (var batch in batches)
        {
            var mesh = meshes.Get(batch.Mesh);
            if (mesh.IndexCount == 0) continue;
            Choose(batch);
            if (batch.Material.HidesInside) DrawDepth(mesh, batch, instances);
            instances.Draw(mesh, batch.First, batch.Count);
        }
        SetBlending(Blending.Opaque);
    }

    void DrawDepth(StoredMesh mesh, Batch batch, Instances instances)
    {
        gl.ColorMask(false, false, false, false);
        gl.DepthMask(true);
        instances.Draw(mesh, batch.First, batch.Count);
        gl.DepthMask(false);
        gl.ColorMask(true, true, true, true);
    }

    void Choose(Batch batch)
    {
        if (ReferenceEquals(batch.Material, _current) && batch.OwnValues is null) return;
        var program = shaders.ForMaterial(batch.Material.Shader);
        if (program != _program || _current is null) Use(program);
        if (_current?.Blending != batch.Material.Blending) SetBlending(batch.Material.Blending);
        // After an object with values of its own the shared ones must be set again.
        (_program, _current) = (program, batch.OwnValues is null ? batch.Material : null);
        SetValues(program, batch.Material.Values, batch.OwnValues);
    }

    /// <summary>An object's own value comes before its material's, and that before the one that holds for all.</summary>
    void SetValues(ShaderProgram program, ShaderValues material, ShaderValues? own)
    {
        foreach (var name in program.Values)
        {
            // What nobody names is set too, to 0: the program would keep it from the object before.
            if ((own is null || !own.TryGet(name, out var value)) && !material.TryGet(name, out value))
                ShaderGlobals.Values.TryGet(name, out value);
            program.SetValue(name, value.IsColor ? Color.FromVector(value.Amount).ToLinear() : value.Amount);
        }
        foreach (var name in program.Textures)
            if ((own?.GetTexture(name) ?? material.GetTexture(name) ?? ShaderGlobals.Values.GetTexture(name)) is { } texture)
                program.SetTexture(name, textures.Get(texture));
    }

    void SetBlending(Blending blending)
    {
        if (blending == Blending.Opaque)
        {
            gl.Disable(EnableCap.Blend);
            return;
        }
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(blending == Blending.Brightening ? BlendingFactor.DstColor : BlendingFactor.One,
            blending == Blending.Transparent ? BlendingFactor.OneMinusSrcAlpha : BlendingFactor.One);
    }
}
