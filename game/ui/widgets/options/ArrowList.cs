namespace WrackleGame;

/// <summary>
/// One of several options between two arrows. Left and right leaf through them, up and down go on to the next control, so that a
/// whole page can be set with a gamepad.
/// </summary>
public class ArrowList : Selectable
{
    [Authored] Label? _label;
    [Authored] Label _option = null!;
    [Authored] Button _previous = null!;
    [Authored] Button _next = null!;
    [Authored("options")] List<TermRef> _terms = [];

    readonly List<object> _options = [];

    /// <summary>With the new index.</summary>
    public Signal<int> OnValueChanged { get; } = new();

    /// <summary>-1 until there are options.</summary>
    public int Index { get; private set; } = -1;

    public void SetLabel(string text)
    {
        if (_label.Exists()) _label.Text = text;
    }

    public void SetIndex(int index) => Show(index, notify: true);

    public void SetIndexWithoutNotify(int index) => Show(index, notify: false);

    /// <summary>In place of those before; each is shown by its text. The index stays where it can.</summary>
    public virtual void AddOptions(IEnumerable<object> options)
    {
        object[] added = [.. options];
        _options.Clear();
        _options.AddRange(added);
        SetIndexWithoutNotify(Index);
    }

    public void AddOptions(IOptionsProvider provider)
    {
        var options = new List<object>();
        provider.PopulateOptions(options);
        AddOptions(options);
    }

    public void Previous()
    {
        if (Index > 0 && IsInteractable()) SetIndex(Index - 1);
    }

    public void Next()
    {
        if (Index < _options.Count - 1 && IsInteractable()) SetIndex(Index + 1);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _previous.Clicked.Add(Previous);
        _next.Clicked.Add(Next);
        if (_terms.Count > 0) AddOptions(_terms.Cast<object>());
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Texts.LanguageChanged.Value.Add(ShowOption);
        ShowOption();
    }

    protected override void OnDisabled()
    {
        Texts.LanguageChanged.Value.Remove(ShowOption);
        base.OnDisabled();
    }

    public override void OnMove(MoveEvent e)
    {
        if (e.Direction is not (MoveDirection.Left or MoveDirection.Right))
        {
            base.OnMove(e);
            return;
        }
        e.IsUsed = true;
        // The arrow is seen to be pressed.
        (e.Direction == MoveDirection.Left ? _previous : _next).OnSubmit(e);
    }

    protected override void ShowLook(Look look, bool instantly)
    {
        base.ShowLook(look, instantly);
        ShowArrows();
    }

    void Show(int index, bool notify)
    {
        if (_options.Count == 0) return;
        var before = Index;
        Index = Math.Clamp(index, 0, _options.Count - 1);
        ShowOption();
        if (notify && Index != before) OnValueChanged.Raise(Index);
    }

    void ShowOption()
    {
        if (_options.IsValidIndex(Index)) _option.Text = _options[Index].ToString() ?? "";
        ShowArrows();
    }

    void ShowArrows()
    {
        _previous.Interactable = Index > 0 && IsInteractable();
        _next.Interactable = Index < _options.Count - 1 && IsInteractable();
    }
}
