namespace WrackleGame;

/// <summary>Also puts what one point of an attribute is worth in place of "%ATTRIBUTE%".</summary>
public sealed class LinguoLocalizorAttributeReplacer : LinguoLocalizorKeyReplacer
{
    [Authored(Default = "attributes")] DrifterAttributes _attributes = null!;
    [Authored] DrifterAttributes.AttributeType _attributeType = DrifterAttributes.AttributeType.Athletics;

    protected override string ReturnText() =>
        DrifterAttributes.ReplaceModifiers(base.ReturnText(), _attributes, _attributeType, 1);
}
