/*
 * Builds its rows and cells from templates while the game runs. AddRow makes a row under the
 * table; TryAddEntry then finds a style by name, makes a cell from its template inside that row,
 * sets the width and has the cell show a text or a sprite. Rows and entries are listed in the
 * order they were added, and nothing here takes them out again.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Rows of cells, each in a style that has a name.</summary>
public sealed class Table : UiElement
{
    public sealed class Row(SceneObject entryParent)
    {
        /// <summary>The row itself; its cells are its children.</summary>
        public SceneObject EntryParent => entryParent;

        public List<TableEntry> Entries { get; } = [];
    }

    [Authored] TableEntry.Style[] _styles = [];
    [Authored] Template _rowPrefab = null!;

    public List<Row> Rows { get; } = [];

    public Row AddRow()
    {
        var made = _rowPrefab.Root.Instantiate(Transform);
        // The count is read before the row is added, so the first is "Row 0".
        made.Name = $"Row {Rows.Count}";
        Rows.Add(new(made));
        return Rows[^1];
    }

    /// <summary>The text as it stands, not a term. False where no style has that name.</summary>
    public bool TryAddEntry(Row row, string styleID, string text, float width, [NotNullWhen(true)] out TableEntry? entry)
    {
        if (!TryAdd(row, styleID, width, out entry)) return false;
        entry.Show(text);
        return true;
    }

    public bool TryAddEntry(Row row, string styleID, Sprite sprite, Color spriteColor, float width,
        [NotNullWhen(true)] out TableEntry? entry)
    {
        if (!TryAdd(row, styleID, width, out entry)) return false;
        entry.Show(sprite, spriteColor);
        return true;
    }

    bool TryAdd(Row row, string styleID, float width, [NotNullWhen(true)] out TableEntry? entry)
    {
        entry = null;
        // Case doesn't matter and the first match wins: "header" finds a style called "Header".
        // The search comes before anything is made, so an unknown name leaves the row as it was.
        if (Array.Find(_styles, style => style.ID.Equals(styleID, StringComparison.OrdinalIgnoreCase)) is not { } found)
            return false;
        entry = found.Prefab.Root.Instantiate(row.EntryParent.Transform).Get<TableEntry>()!;
        // Set for this cell alone; the table keeps no widths for columns.
        entry.RectTransform.Width = width;
        row.Entries.Add(entry);
        return true;
    }
}

/// <summary>A cell with a text or a picture.</summary>
public sealed class TableEntry : UiElement
{
    public sealed class Style
    {
        [Authored] string _id = "";
        [Authored] Template _prefab = null!;

        public string ID => _id;
        public Template Prefab => _prefab;
    }

    [Authored] Label? _text;
    [Authored] Image? _image;

    internal void Show(string text)
    {
        if (_text.Exists()) _text.Text = text;
        // In a cell without a label this passes null, which hides the picture as well: the cell
        // stays empty, though TryAddEntry returns true.
        ShowOnly(_text);
    }

    internal void Show(Sprite sprite, Color color)
    {
        if (_image.Exists()) (_image.Sprite, _image.Color) = (sprite, color);
        ShowOnly(_image);
    }

    void ShowOnly(Graphic? shown)
    {
        // A cell may have both a label and an image, so the one not in use is switched off,
        // whatever the template had active.
        if (_text.Exists()) _text.SceneObject.SetActive(_text == shown);
        if (_image.Exists()) _image.SceneObject.SetActive(_image == shown);
    }
}
