/*
 * Turns typed text, keys and pointer positions into edits and cursor moves of an input field. Take
 * hands text to Type and keys to Press; what these change goes through Edit, which copies the
 * editor's text to _text, redraws the label and then raises ValueChanged. The lower half
 * translates between indices in the text and places in the label, using the label's Flow. ShowText
 * has to run before ShowCursor, because the cursor is measured in the text that the label shows,
 * unfinished composing included.
 */
using System.Numerics;

namespace Keel;

public partial class InputField
{
    const float CursorRoom = 4;

    internal void Take(DeviceEvent happened)
    {
        switch (happened)
        {
            case TextTyped typed:
                _composing = "";
                Type(typed.Text);
                break;
            case TextComposing composing:
                _composing = _isReadOnly ? "" : composing.Text;
                ShowText();
                ShowCursor();
                break;
            // While an input method offers its choices, the keys are its own.
            case KeyEvent { IsDown: true } key when _composing.Length == 0:
                // Enter or Escape may end the editing within Press; the frame number keeps
                // UsedKeys true until the frame is over, so the same key doesn't navigate too.
                _usedKeysIn = Frame.Number;
                Press(key.Key, key.WithShift, key.WithControl);
                break;
        }
    }

    void Press(Key key, bool isShift, bool isControl)
    {
        // The order of the cases counts: the guarded Enter and Escape come before the plain ones.
        // Keys that leave by return skip ShowCursor, since they end the editing, move on or change
        // nothing.
        switch (key)
        {
            case Key.Left or Key.Right: _editor.Step(key == Key.Right, isControl, isShift); break;
            case Key.Home or Key.End: GoToEdge(key == Key.End, isControl || !IsMultiLine, isShift); break;
            case Key.Up or Key.Down: GoToLine(key == Key.Down ? 1 : -1, isShift); break;
            case Key.Backspace or Key.Delete: Edit(() => _editor.Delete(key == Key.Delete, isControl)); break;
            case Key.A when isControl: _editor.SelectAll(); break;
            case Key.C when isControl: Copy(); break;
            // The guard itself does the copying, so text is cut only once it is on the clipboard.
            // Without a selection, or in a password, the key falls through to default.
            case Key.X when isControl && Copy(): Type(""); break;
            case Key.V when isControl: Type(Clipboard.Text); break;
            // MultiNewline breaks the line with or without Shift, MultiSubmit only with it; a
            // single line always goes on to Submit.
            case Key.Enter or Key.KeypadEnter when _lineMode == LineMode.MultiNewline || IsMultiLine && isShift:
                Type("\n");
                break;
            case Key.Enter or Key.KeypadEnter: Submit(); return;
            case Key.Escape when KeepsTyping: Escaped.Raise(); return;
            case Key.Escape: CancelEditing(); return;
            case Key.Tab: Leave(back: isShift); return;
            default: return;
        }
        ShowCursor();
    }

    void Submit()
    {
        // Raised while IsEditing is still true, so listeners hear Submitted before EditEnded.
        Submitted.Raise(_text);
        DeactivateEditing();
    }

    void Leave(bool back)
    {
        var next = (back ? FindSelectableOnUp() : FindSelectableOnDown()).OrNull()
            ?? (back ? FindSelectableOnLeft() : FindSelectableOnRight());
        if (next.Exists()) next.Select();
        else if (FindFieldBeside(back ? -1 : 1) is { } field) field.ActivateEditing();
        // An Escape after it would otherwise take back what was typed.
        else if (!KeepsTyping) DeactivateEditing();
    }

    /// <summary>In a list whose fields no arrow leads to.</summary>
    InputField? FindFieldBeside(int step)
    {
        var fields = GetInParents<ScrollView>()?.GetAllInChildren<InputField>() ?? [];
        // An index outside the list gives null, so Tab ends at the last field and Shift + Tab at
        // the first. Without a ScrollView IndexOf gives -1, and -1 + 1 = 0 is still outside the
        // empty list.
        return fields.ElementAtOrDefault(fields.IndexOf(this) + step);
    }

    bool Copy()
    {
        // What is hidden on the screen doesn't leave it either.
        if (!_editor.HasSelection || _isPassword) return false;
        Clipboard.Text = _editor.Selected;
        return true;
    }

    void Type(string text)
    {
        // A single line drops breaks: a pasted "a\r\nb" becomes "ab", whereas setting Text makes
        // it "a b". A lone \r is a control character and is dropped in both modes.
        text = string.Concat(text.Replace("\r\n", "\n").Where(letter => letter == '\n' ? IsMultiLine : !char.IsControl(letter)));
        Edit(() => _editor.Insert(text, _characterLimit));
    }

    void Edit(Action change)
    {
        if (_isReadOnly) return;
        change();
        // Compared before _text is overwritten, so an edit that leaves the text as it was raises
        // nothing.
        var changed = _editor.Text != _text;
        _text = _editor.Text;
        ShowText();
        ShowCursor();
        if (changed) ValueChanged.Raise(_text);
    }

    void GoToEdge(bool toEnd, bool ofAll, bool keepsAnchor)
    {
        var text = _editor.Text;
        var at = toEnd ? text.Length : 0;
        if (!ofAll && toEnd && text.IndexOf('\n', _editor.Cursor) is >= 0 and var next) at = next;
        // Searching from the letter before the cursor keeps Home in place at a line's start. In
        // "ab\ncd" with the cursor at 4 the break is found at 2, which gives 3; with no break, -1
        // + 1 gives 0.
        if (!ofAll && !toEnd && _editor.Cursor > 0) at = text.LastIndexOf('\n', _editor.Cursor - 1) + 1;
        _editor.MoveTo(at, keepsAnchor);
    }

    void GoToLine(int step, bool keepsAnchor)
    {
        var flow = TextLabel.Flow;
        var line = flow.PlaceOf(_editor.Cursor).Line + step;
        // Up from the first line goes to the start of the text, Down from the last one to its end.
        if (line < 0 || line >= flow.Lines.Count) _editor.MoveTo(step < 0 ? 0 : _text.Length, keepsAnchor);
        else _editor.MoveTo(IndexIn(flow.Lines[line], CursorArea().X), keepsAnchor);
    }

    void ShowText()
    {
        if (!_textLabel.Exists()) return;
        // One dot for each character keeps the editor's indices valid in the label.
        var shown = _isPassword ? new string('•', _text.Length) : _text;
        _textLabel.Text = IsEditing && _composing.Length > 0
            ? shown.Insert(Math.Min(_editor.Cursor, shown.Length), _composing)
            : shown;
        if (_placeholder.Exists()) _placeholder.SceneObject.SetActive(_textLabel.Text.Length == 0);
        if (!IsEditing) ScrollTo(0);
    }

    void ShowCursor()
    {
        if (!IsEditing || !_cursor.Exists()) return;
        // Scrolling moves the label, so it comes before the cursor's area is taken to world space.
        ScrollTo(_editor.Cursor + _composing.Length);
        _cursor.Restart();
        var area = CursorArea();
        var (low, high) = (TextLabel.Transform.ToWorld(new(area.Min, 0)), TextLabel.Transform.ToWorld(new(area.Max, 0)));
        TextEntry.Start(Rect.Between(new(low.X, low.Y), new(high.X, high.Y)));
    }

    /// <summary>A long line slides so that the cursor stays in view.</summary>
    void ScrollTo(int index)
    {
        if (IsMultiLine || TextLabel.Transform.Parent is not RectTransform { Size.X: > 0 } view) return;
        var label = TextLabel.RectTransform;
        var shift = label.OffsetMin.X;
        var (x, width) = (XOf(index), view.Size.X - CursorRoom);
        // With a width of 100, a cursor at x = 130 gives a shift of -30; going back to x = 10 then
        // gives -10.
        if (x + shift > width) shift = width - x;
        if (x + shift < 0) shift = -x;
        // A text that became shorter comes back: nothing of it is hidden at one end while there is room at the other.
        shift = Math.Clamp(shift, Math.Min(0, width - XOf(TextLabel.Text.Length)), Math.Max(0, -XOf(0)));
        if (shift == label.OffsetMin.X) return;
        label.SetOffsets(label.OffsetMin with { X = shift }, label.OffsetMax with { X = shift });

        float XOf(int index) => AreaAt(index).X - label.Rect.X;
    }

    int IndexAt(Vector2 screenPoint)
    {
        if (!TextLabel.RectTransform.ScreenToLocal(screenPoint, out var local)) return 0;
        var lines = TextLabel.Flow.Lines;
        var line = lines.FindLastIndex(line => local.Y <= TextLabel.StartOf(line).Y);
        return IndexIn(lines[Math.Max(0, line)], local.X);
    }

    int IndexIn(TextLine line, float x) => TextLabel.Flow.IndexAt(line, x - TextLabel.StartOf(line).X, _text.Length);

    internal Rect CursorArea() => AreaAt(_editor.Cursor + _composing.Length);

    Rect AreaAt(int index)
    {
        var (x, line) = TextLabel.Flow.PlaceOf(index);
        return AreaOf(line, x, x + 1.5f);
    }

    /// <summary>One rectangle for each line that the letters run over.</summary>
    internal IEnumerable<Rect> AreasOf(int start, int end)
    {
        var flow = TextLabel.Flow;
        var (firstX, first) = flow.PlaceOf(start);
        var (lastX, last) = flow.PlaceOf(end);
        // Lines before the last reach 4 units past their width, so a selected empty line still
        // shows.
        for (var line = first; line <= last; line++)
            yield return AreaOf(line, line == first ? firstX : 0, line == last ? lastX : flow.Lines[line].Width + 4);
    }

    Rect AreaOf(int line, float from, float to)
    {
        var at = TextLabel.Flow.Lines[Math.Max(0, line)];
        var start = TextLabel.StartOf(at);
        // StartOf gives the top of the line, but a Rect begins at its lower edge.
        return new(start.X + from, start.Y - at.Height, to - from, at.Height);
    }
}
