namespace WrackleGame;

/// <summary>A table of all attributes and what each is good for.</summary>
public sealed class AttributesWidget : BaseWidget
{
    [Authored] DrifterAttributes _drifterAttributes = null!;
    [Authored] Table _table = null!;
    [Authored] TermRef _attributeName, _attributeDescription;
    [Authored] float _attributeNameWidth = 130, _attributeDescriptionWidth = 300;

    public override void Initialize(BaseParameters parameters)
    {
        AddRow("header", _attributeName.Text, "header", _attributeDescription.Text);
        foreach (var attribute in DrifterAttributePage.InAlphabeticalOrder(_drifterAttributes))
            if (attribute.Name.HasText && attribute.Description.HasText)
                AddRow("row-highlighted", attribute.Name.Text, "row", attribute.Description.Text);
    }

    public override BaseParameters CreateParameters(Dictionary<string, object?>? parameters) => new();

    void AddRow(string nameStyle, string name, string descriptionStyle, string description)
    {
        var row = _table.AddRow();
        _table.TryAddEntry(row, nameStyle, name, _attributeNameWidth, out _);
        _table.TryAddEntry(row, descriptionStyle, description, _attributeDescriptionWidth, out _);
    }
}
