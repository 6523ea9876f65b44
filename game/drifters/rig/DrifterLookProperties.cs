namespace WrackleGame;

/// <summary>
/// A wardrobe: for each slot of a figure the shapes or colours to draw from. One that is worn over another, as a disease's,
/// fills only some slots and leaves the rest as they are.
/// </summary>
public sealed class DrifterLookProperties : PersistentProperties
{
    [Authored] DrifterRig _rigPrefab = null!;
    [Authored] DrifterLookMaterialProperties[] _bodyMaterialProperties = [];
    [Authored] DrifterLookMaterialProperties[] _eyesMaterialProperties = [];
    [Authored] DrifterLookMaterialProperties[] _mouthMaterialProperties = [];
    [Authored] DrifterLookMaterialProperties[] _hairMaterialProperties = [];
    [Authored] DrifterLookMaterialProperties[] _clothingMaterialProperties = [];
    [Authored] DrifterLookPart[] _heads = [];
    [Authored] DrifterLookPart[] _ears = [];
    [Authored] DrifterLookPart[] _eyes = [];
    [Authored] DrifterLookPart[] _noses = [];
    [Authored] DrifterLookPart[] _mouths = [];
    [Authored] DrifterLookPart[] _bodies = [];
    [Authored] DrifterLookPart[] _haircuts = [];
    [Authored] DrifterLookPart[] _eyebrows = [];
    [Authored] DrifterLookPart[] _moustaches = [];
    [Authored] DrifterLookPart[] _beards = [];
    [Authored] DrifterLookPart[] _tops = [];
    [Authored] DrifterLookPart[] _pants = [];
    [Authored] DrifterLookPart[] _shoes = [];
    [Authored] DrifterLookParticleSystem[] _particleSystems = [];

    /// <summary>One choice for each slot; -1 where the look offers none.</summary>
    [Serializable]
    public sealed class Indices(int[] parts, int[] colors)
    {
        readonly int[] _parts = parts;
        readonly int[] _colors = colors;

        public int this[DrifterPartSlot slot] => _parts[(int)slot];
        public int this[DrifterColorSlot slot] => _colors[(int)slot];
    }

    public DrifterRig RigPrefab => _rigPrefab;

    public override Types Type => Types.DrifterLookProperties;

    public IReadOnlyList<DrifterLookPart> this[DrifterPartSlot slot] => slot switch
    {
        DrifterPartSlot.Head => _heads,
        DrifterPartSlot.Ears => _ears,
        DrifterPartSlot.Eyes => _eyes,
        DrifterPartSlot.Nose => _noses,
        DrifterPartSlot.Mouth => _mouths,
        DrifterPartSlot.Body => _bodies,
        DrifterPartSlot.Haircut => _haircuts,
        DrifterPartSlot.Eyebrows => _eyebrows,
        DrifterPartSlot.Moustache => _moustaches,
        DrifterPartSlot.Beard => _beards,
        DrifterPartSlot.Top => _tops,
        DrifterPartSlot.Pants => _pants,
        _ => _shoes,
    };

    public IReadOnlyList<DrifterLookMaterialProperties> this[DrifterColorSlot slot] => slot switch
    {
        DrifterColorSlot.BodyColor => _bodyMaterialProperties,
        DrifterColorSlot.EyesLook => _eyesMaterialProperties,
        DrifterColorSlot.MouthLook => _mouthMaterialProperties,
        DrifterColorSlot.HairColor => _hairMaterialProperties,
        _ => _clothingMaterialProperties,
    };

    /// <summary>The mouth isn't drawn: it is the look's first.</summary>
    public Indices GetRandomIndices() => new(
        [.. DrifterLookSlots.Parts.Select(slot => slot == DrifterPartSlot.Mouth ? 0 : Draw(this[slot]))],
        [.. DrifterLookSlots.Colors.Select(slot => Draw(this[slot]))]);

    /// <summary>A fresh choice, with the look's effects for that view.</summary>
    public void Apply(DrifterRig rig, DrifterLookCamera camera) => ApplyIndices(rig, GetRandomIndices(), camera);

    /// <summary>Ends the effects of whatever look the rig wore.</summary>
    public void ApplyIndices(DrifterRig rig, Indices indices)
    {
        foreach (var slot in DrifterLookSlots.Colors)
            if (this[slot].GetValueOrNull(indices[slot]) is { } color) rig.SetMaterial(slot, color);
        foreach (var slot in DrifterLookSlots.Parts)
            if (this[slot].GetValueOrNull(indices[slot]) is { } part) rig.SetPart(slot, part);
        rig.ClearParticleSystems();
    }

    public void ApplyIndices(DrifterRig rig, Indices indices, DrifterLookCamera camera)
    {
        ApplyIndices(rig, indices);
        foreach (var effect in _particleSystems)
            if (effect.TryReturnParticleSystemPrefab(camera, out var template)) rig.SetParticleSystem(template, effect.Parent);
    }

    /// <summary>What the rig wears. For a piece that this look no longer has another is drawn, and must be applied.</summary>
    public Indices ReturnIndices(DrifterRig rig, out bool reapply)
    {
        var isReplaced = false;
        var indices = new Indices(
            [.. DrifterLookSlots.Parts.Select(slot => Find(this[slot], rig[slot]))],
            [.. DrifterLookSlots.Colors.Select(slot => Find(this[slot], rig[slot]))]);
        reapply = isReplaced;
        return indices;

        int Find<T>(IReadOnlyList<T> choices, T? worn) where T : Asset
        {
            if (choices.Count == 0) return -1;
            if (worn is not null && choices.IndexOf(worn) is >= 0 and var index) return index;
            Log.Error($"Unable to restore index for {typeof(T).Name} '{worn}'!", this);
            isReplaced = true;
            return Draw(choices);
        }
    }

    static int Draw<T>(IReadOnlyList<T> choices) => choices.TryGetRandomIndex(out var index) ? index : -1;
}
