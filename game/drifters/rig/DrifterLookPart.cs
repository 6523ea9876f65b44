namespace WrackleGame;

/// <summary>A shape that a drifter can have or wear: a haircut, a hat, a coat with its satchel.</summary>
public sealed class DrifterLookPart : PersistentProperties
{
    [Authored] Dictionary<string, string> _variants = [];

    /// <summary>Of the figure's model, by group.</summary>
    public IReadOnlyDictionary<string, string> Variants => _variants;

    public override Types Type => Types.DrifterLookPart;
}

/// <summary>A colour of skin, hair or cloth.</summary>
public sealed class DrifterLookMaterialProperties : PersistentProperties
{
    [Authored] Color _color = Color.White;

    public Color Color => _color;

    public override Types Type => Types.DrifterLookMaterialProperties;
}
