/*
 * Fills a table from columns, each a header entry followed by its data. Read turns the page file
 * into these columns with translated texts, and Show spreads them over rows, adding rows as they
 * are needed. Code that creates Parameters itself can also put sprites in cells, which a page file
 * can't.
 */
namespace WrackleGame;

/// <summary>A table that is given column by column; it has as many rows as the longest has entries.</summary>
public sealed class TableWidget : ParameterWidget<TableWidget.Parameters>
{
    public sealed record Parameters(List<List<Parameters.Entry>> Table) : BaseParameters
    {
        public readonly record struct Entry(string Style, string Text, float Width)
        {
            /// <summary>
            /// A cell with a sprite has an empty text, so it adds nothing that a search could find.
            /// </summary>
            public Entry(string style, Sprite sprite, Color color, float width) : this(style, "", width) =>
                (Sprite, SpriteColor) = (sprite, color);

            public Sprite? Sprite { get; }
            public Color SpriteColor { get; } = Color.White;
        }

        public override IEnumerable<string> Words => Table.SelectMany(column => column.Select(entry => entry.Text));
    }

    [Authored] Table _table = null!;

    protected override void Show(Parameters parameters)
    {
        foreach (var column in parameters.Table)
            foreach (var (i, entry) in column.Index())
            {
                // Rows are shared between columns: if the first has 3 entries and the second 5,
                // the first adds 3 rows, and the second reuses those and adds 2.
                var row = i < _table.Rows.Count ? _table.Rows[i] : _table.AddRow();
                if (entry.Sprite is { } sprite)
                    _table.TryAddEntry(row, entry.Style, sprite, entry.SpriteColor, entry.Width, out _);
                else _table.TryAddEntry(row, entry.Style, entry.Text, entry.Width, out _);
            }
    }

    protected override Parameters Read(Dictionary<string, object?> json) =>
        new([.. json.Require<List<object?>>("columns", "Table Style requires valid columns.").Select(ReadColumn)]);

    /// <summary>
    /// The number is the position counted from 0, so the messages call the first column "Column 0".
    /// </summary>
    static List<Parameters.Entry> ReadColumn(object? item, int number)
    {
        if (item is not Dictionary<string, object?> column)
            throw new InvalidDataException($"Invalid Column parameters defined for Column {number}.");
        var header = column.Require<string>("header", $"No header term defined for Column {number}.");
        var noStyle = $"No header style defined for Column {number}.";
        var (headerStyle, width) = (column.Require<string>("header-style", noStyle), column.Require<long>("width", noStyle));

        // The header is the first entry, and its width is used for the cells below it too.
        List<Parameters.Entry> entries = [new(headerStyle, Texts.Get(header), width)];
        // Data is optional: without both a style and a list, the column consists of its header.
        if (column.TryReturnParameter<string>("data-style", out var style)
            && column.TryReturnParameter<List<object?>>("data", out var data))
            foreach (var cell in data.OfType<object>())
            {
                var term = cell as string ?? throw new InvalidDataException($"The data of Column {number} must be terms.");
                // The term is looked up first, then the parameters in the resulting text are
                // filled in.
                entries.Add(new(style, Texts.Fill(Texts.Get(term)), width));
            }
        return entries;
    }
}
