/*
 * Draws either the boxes behind a selection or a blinking cursor for its Field, and a thin line
 * along text that is being composed. Restart and OnLateFrame only keep the blink state and mark
 * the drawing; Paint reads everything else from the field.
 */
using System.Numerics;

namespace Keel;

/// <summary>Paints the selection and the blinking cursor of a text field, behind its text.</summary>
sealed class TextCursor : Graphic
{
    const float BlinkSeconds = 0.5f;
    static readonly BoxLook Plain = new();

    float _shownSince;
    bool _isOn;

    public InputField Field = null!;

    protected internal override bool IsSolidAt(Vector2 local) => false;

    /// <summary>After a key the cursor is always to be seen.</summary>
    public void Restart()
    {
        _shownSince = Clock.UnscaledNow;
        _isOn = true;
        MarkDrawing();
    }

    protected internal override void OnLateFrame()
    {
        // Even half seconds show the cursor: 0.3 s after Restart counts as 0 and is on, 0.7 s as 1
        // and is off. Only a flip marks the drawing, not each frame.
        var isOn = (int)((Clock.UnscaledNow - _shownSince) / BlinkSeconds) % 2 == 0;
        if (isOn == _isOn) return;
        _isOn = isOn;
        MarkDrawing();
    }

    protected internal override void Paint(Painter painter)
    {
        if (!Field.IsEditing) return;
        if (Field.SelectionEnd > Field.SelectionStart)
            foreach (var area in Field.AreasOf(Field.SelectionStart, Field.SelectionEnd))
                painter.Box(area, Plain, Field.SelectionColor);
        else if (_isOn) painter.Box(Field.CursorArea(), Plain, Field.TextLabel.Style.Color);
        if (Field.ComposingStart < Field.ComposingEnd)
            foreach (var area in Field.AreasOf(Field.ComposingStart, Field.ComposingEnd))
                painter.Box(new(area.X, area.Y, area.Width, 1.5f), Plain, Field.TextLabel.Style.Color);
    }
}
