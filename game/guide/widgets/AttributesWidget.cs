/*
 * Lists the attributes in alphabetical order below a header row. CreateParameters gathers the
 * texts from the authored attributes, and Show turns each pair into a table row of two cells.
 */
namespace WrackleGame;

/// <summary>A table of all attributes and what each is good for.</summary>
public sealed class AttributesWidget : ParameterWidget<AttributesWidget.Parameters>
{
    /// <summary>
    /// The first row is the header; Show tells it from the others by its position alone.
    /// </summary>
    public sealed record Parameters(List<(string Name, string Description)> Rows) : BaseParameters
    {
        public override IEnumerable<string> Words => Rows.SelectMany(row => new[] { row.Name, row.Description });
    }

    [Authored] DrifterAttributes _drifterAttributes = null!;
    [Authored] Table _table = null!;
    [Authored] TermRef _attributeName, _attributeDescription;
    [Authored] float _attributeNameWidth = 130, _attributeDescriptionWidth = 300;

    /// <summary>
    /// Overrides the base method, which throws without parameters: this table takes nothing from
    /// the page file. Attributes that lack a name or a description are left out.
    /// </summary>
    public override BaseParameters CreateParameters(Dictionary<string, object?>? parameters) => new Parameters(
    [
        (_attributeName.Text, _attributeDescription.Text),
        .. DrifterAttributePage.InAlphabeticalOrder(_drifterAttributes)
            .Where(attribute => attribute.Name.HasText && attribute.Description.HasText)
            .Select(attribute => (attribute.Name.Text, attribute.Description.Text)),
    ]);

    protected override void Show(Parameters parameters)
    {
        // Row 0 uses the header style in both cells. Later rows highlight the name and leave the
        // description plain.
        foreach (var (i, (name, description)) in parameters.Rows.Index())
            AddRow(i == 0 ? "header" : "row-highlighted", name, i == 0 ? "header" : "row", description);
    }

    void AddRow(string nameStyle, string name, string descriptionStyle, string description)
    {
        var row = _table.AddRow();
        _table.TryAddEntry(row, nameStyle, name, _attributeNameWidth, out _);
        _table.TryAddEntry(row, descriptionStyle, description, _attributeDescriptionWidth, out _);
    }
}
