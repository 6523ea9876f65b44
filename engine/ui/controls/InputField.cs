using System.Numerics;

namespace Keel;

public enum LineMode
{
    Single,
    /// <summary>Enter submits, Shift + Enter breaks the line.</summary>
    MultiSubmit,
    MultiNewline,
}

/// <summary>A text that the player types. It takes the keyboard when it is selected.</summary>
public partial class InputField
    : Selectable, IPointerClickHandler, IInitializePotentialDragHandler, IDragHandler, ISwipeSharer, ISubmitHandler,
        ICancelHandler
{
    [Authored] Label? _textLabel;
    [Authored] Label? _placeholder;
    [Authored] string _text = "";
    [Authored] int _characterLimit;
    [Authored] LineMode _lineMode;
    [Authored] bool _isReadOnly, _isPassword, _editsWhenSelected = true, _selectsAllAtFirst = true;
    [Authored] Color _selectionColor = new(0.25f, 0.55f, 0.53f, 0.35f);

    readonly TextEditor _editor = new();
    TextCursor? _cursor;
    string _textBefore = "", _composing = "";
    int _usedKeysIn = -1;

    /// <summary>After every change, by typing or by code.</summary>
    public Signal<string> ValueChanged { get; } = new();

    /// <summary>Enter, while it is edited.</summary>
    public Signal<string> Submitted { get; } = new();

    /// <summary>Escape, where it doesn't end the editing: see <see cref="KeepsTyping"/>.</summary>
    public Signal Escaped { get; } = new();

    public Signal EditBegun { get; } = new();

    /// <summary>However editing ended; after a cancel a single line is as it was before.</summary>
    public Signal<string> EditEnded { get; } = new();

    public Signal<string> Selected { get; } = new();

    public Signal<string> Deselected { get; } = new();

    public string Text { get => _text; set => Set(value, notify: true); }

    public Label TextLabel => _textLabel!;

    public Label? Placeholder => _placeholder;

    /// <summary>0 is no limit.</summary>
    public int CharacterLimit { get => _characterLimit; set => _characterLimit = value; }

    public LineMode LineMode { get => _lineMode; set => _lineMode = value; }

    public bool IsMultiLine => _lineMode != LineMode.Single;

    /// <summary>Can be selected and copied, not changed.</summary>
    public bool IsReadOnly { get => _isReadOnly; set => _isReadOnly = value; }

    public bool IsPassword { get => _isPassword; set { _isPassword = value; ShowText(); } }

    /// <summary>
    /// For the only field of a window: just another control takes the keyboard from it, no press beside it and no Escape.
    /// </summary>
    public bool KeepsTyping { get; set; }

    /// <summary>Escape takes nothing back, as in a text of several lines: nobody types that a second time.</summary>
    public bool KeepsText { get => field || IsMultiLine; set; }

    public bool EditsWhenSelected { get => _editsWhenSelected; set => _editsWhenSelected = value; }

    /// <summary>
    /// The first letter that is typed then takes the place of the whole text. One of several lines is never lost like that.
    /// </summary>
    public bool SelectsAllAtFirst { get => _selectsAllAtFirst && !IsMultiLine; set => _selectsAllAtFirst = value; }

    public Color SelectionColor => _selectionColor;

    /// <summary>It accepts input now.</summary>
    public bool IsEditing { get; private set; }

    public int SelectionStart => _editor.Start;

    public int SelectionEnd => _editor.End;

    /// <summary>The part that an input method still offers to change.</summary>
    internal int ComposingStart => _editor.Cursor;

    internal int ComposingEnd => _editor.Cursor + _composing.Length;

    /// <summary>The keys of this frame were typed into it and don't navigate.</summary>
    internal bool UsedKeys => IsEditing || _usedKeysIn == Frame.Number;

    public virtual void SetTextWithoutNotify(string text) => Set(text, notify: false);

    public void ActivateEditing()
    {
        if (IsEditing || !IsUsable) return;
        IsEditing = true;
        _textBefore = _text;
        _editor.Text = _text;
        if (SelectsAllAtFirst) _editor.SelectAll();
        else _editor.MoveTo(_text.Length, keepsAnchor: false);
        if (!IsSelected) Select();
        ShowCursor();
        EditBegun.Raise();
    }

    /// <summary>Keeps what was typed.</summary>
    public void DeactivateEditing()
    {
        if (!IsEditing) return;
        IsEditing = false;
        _composing = "";
        TextEntry.Stop();
        ShowText();
        EditEnded.Raise(_text);
    }

    internal void SetParts(Label text, Label hint, LineMode lines, int limit) =>
        (_textLabel, _placeholder, _lineMode, _characterLimit) = (text, hint, lines, limit);

    void Set(string text, bool notify)
    {
        text = Clean(text ?? "");
        if (_text == text) return;
        _text = text;
        _editor.Text = text;
        ShowText();
        if (notify) ValueChanged.Raise(text);
    }

    string Clean(string text)
    {
        text = text.Replace("\r\n", "\n").Replace('\r', '\n');
        if (!IsMultiLine) text = text.Replace('\n', ' ');
        return _characterLimit > 0 && text.Length > _characterLimit ? text[.._characterLimit] : text;
    }

    protected internal override void OnCreated()
    {
        base.OnCreated();
        if (!_textLabel.Exists()) _textLabel = GetInChildren<Label>(includeInactive: true);
        if (!_textLabel.Exists()) throw new InvalidOperationException($"The text field '{Name}' has no label to write into");
        _textLabel.HasTags = false;
        _textLabel.Wraps = IsMultiLine;
        _cursor = new SceneObject("Cursor", _textLabel.Transform).Add<TextCursor>();
        _cursor.Field = this;
        _cursor.RectTransform.Stretch();
        _cursor.TakesPointer = false;
        ShowText();
    }

    // It may be typed into before the first layout.
    protected internal override void OnSizeChanged()
    {
        if (IsEditing) ShowCursor();
    }

    protected internal override void OnDisabled()
    {
        DeactivateEditing();
        base.OnDisabled();
    }

    public override void OnSelect(UiEvent e)
    {
        base.OnSelect(e);
        Selected.Raise(_text);
        if (_editsWhenSelected) ActivateEditing();
    }

    public override void OnDeselect(UiEvent e)
    {
        DeactivateEditing();
        base.OnDeselect(e);
        Deselected.Raise(_text);
    }

    public virtual void OnSubmit(UiEvent e)
    {
        if (IsEditing) Submit();
        else ActivateEditing();
    }

    public virtual void OnCancel(UiEvent e)
    {
        if (IsEditing) CancelEditing();
    }

    void CancelEditing()
    {
        if (!KeepsText) Set(_textBefore, notify: true);
        DeactivateEditing();
    }

    public override void OnPointerDown(PointerEvent e)
    {
        // A finger may be about to move the list around the field. It writes once it has let go.
        if (e.PointerId >= 0 && !IsEditing) return;
        var wasEditing = IsEditing;
        base.OnPointerDown(e);
        if (e.Button != MouseButton.Left || !IsUsable) return;
        ActivateEditing();
        // The first click selects all, the next ones place the cursor.
        if (!wasEditing && SelectsAllAtFirst) return;
        var index = IndexAt(e.Position);
        if (e.ClickCount == 2) _editor.SelectWord(index);
        else if (e.ClickCount > 2) _editor.SelectAll();
        else _editor.MoveTo(index, keepsAnchor: Keyboard.IsHeld(Key.LeftShift) || Keyboard.IsHeld(Key.RightShift));
        ShowCursor();
    }

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (e.PointerId >= 0 && e.Button == MouseButton.Left) ActivateEditing();
    }

    public bool TakesSwipe(Vector2 from, int axis) => IsEditing && (axis == 0 || IsMultiLine);

    public void OnInitializePotentialDrag(PointerEvent e) => e.UsesDragThreshold = false;

    public virtual void OnDrag(PointerEvent e)
    {
        if (!IsEditing || e.ClickCount > 1) return;
        _editor.MoveTo(IndexAt(e.Position), keepsAnchor: true);
        ShowCursor();
    }
}
