/*
 * Lets the player choose one of several options from a list that exists only while it is open.
 * Open copies the hidden template list, puts a click blocker behind it, makes an entry per option,
 * then places the list and selects an entry. An entry's toggle leads to Choose, which closes the
 * list and sets Value; Set clamps it, refreshes the caption and raises ValueChanged. Close
 * destroys list and blocker together, and disabling the dropdown closes it too.
 */
using System.Numerics;

namespace Keel;

public sealed class DropdownOption
{
    [Authored] TermRef _term;
    [Authored] string _text = "";
    [Authored] Sprite? _icon;

    DropdownOption() { }

    public DropdownOption(string text, Sprite? icon = null) => (_text, _icon) = (text, icon);

    public DropdownOption(TermRef term, Sprite? icon = null) => (_term, _icon) = (term, icon);

    /// <summary>
    /// A term wins over plain text and is read at each call, so ShowValue picks up another
    /// language.
    /// </summary>
    public string Text => _term.IsEmpty ? _text : _term.Text;

    public Sprite? Icon => _icon;
}

/// <summary>An entry of an opened dropdown; made when it opens, gone when it closes.</summary>
public class DropdownItem : Component
{
    [Authored] Toggle? _toggle;
    [Authored] Label? _label;
    [Authored] Image? _icon;

    public Toggle Toggle => _toggle!;
    public Label? Label => _label;
    public Image? Icon => _icon;
    public int Index { get; internal set; }

    internal void SetParts(Toggle toggle, Label label) => (_toggle, _label) = (toggle, label);

    /// <summary>
    /// Label and icon are both optional; an option without a picture hides the icon's object, so no
    /// empty image stays behind.
    /// </summary>
    internal void Show(DropdownOption option)
    {
        if (_label.Exists()) _label.Text = option.Text;
        if (!_icon.Exists()) return;
        _icon.Sprite = option.Icon;
        _icon.SceneObject.SetActive(option.Icon is not null);
    }
}

/// <summary>One choice out of a list that opens below it, or above where there is more room.</summary>
public class Dropdown : Selectable, IPointerClickHandler, ISubmitHandler, ICancelHandler
{
    /// <summary>
    /// The blocker gets this sorting order and the list one more, so clicks on the list don't land
    /// on the blocker.
    /// </summary>
    const int InFront = 30000;

    [Authored] List<DropdownOption> _options = [];
    [Authored] int _value;
    [Authored] Label? _caption;
    [Authored] Image? _captionIcon;
    [Authored] RectTransform? _list;
    [Authored] DropdownItem? _item;
    [Authored] float _mostHeight = 240;

    readonly List<DropdownItem> _items = [];
    /// <summary>
    /// Both are set by Open and cleared by Close; IsExpanded looks at the first.
    /// </summary>
    SceneObject? _opened, _blocker;

    public Signal<int> ValueChanged { get; } = new();

    /// <summary>For each entry as the list opens: the time to hide or lock it.</summary>
    public Signal<DropdownItem> ItemMade { get; } = new();

    public IReadOnlyList<DropdownOption> Options => _options;

    /// <summary>The chosen option's place in the list. An equal value tells nobody.</summary>
    public int Value { get => _value; set => Set(value, notify: true); }

    public bool IsExpanded => _opened.Exists();

    /// <summary>Those of the opened list, in the order of the options.</summary>
    public IReadOnlyList<DropdownItem> Items => _items;

    public Label? Caption => _caption;

    public virtual void SetValueWithoutNotify(int value) => Set(value, notify: false);

    public void AddOptions(IEnumerable<string> texts) => AddOptions(texts.Select(text => new DropdownOption(text)));

    public void AddOptions(IEnumerable<DropdownOption> options)
    {
        _options.AddRange(options);
        ShowValue();
    }

    /// <summary>
    /// The value returns to 0 without raising ValueChanged.
    /// </summary>
    public void ClearOptions()
    {
        Close();
        _options.Clear();
        _value = 0;
        ShowValue();
    }

    internal void SetParts(Label caption, RectTransform list, DropdownItem item) =>
        (_caption, _list, _item) = (caption, list, item);

    void Set(int value, bool notify)
    {
        // With 3 options, 5 becomes 2. The inner Max keeps the upper limit at 0 for an empty list,
        // since Clamp throws when it is below the lower one.
        value = Math.Clamp(value, 0, Math.Max(0, _options.Count - 1));
        if (_value == value) return;
        _value = value;
        ShowValue();
        if (notify) ValueChanged.Raise(value);
    }

    /// <summary>Also when an option's text changed.</summary>
    public void ShowValue()
    {
        // With no options the value 0 finds nothing, and the caption is emptied.
        var option = _value < _options.Count ? _options[_value] : null;
        if (_caption.Exists()) _caption.Text = option?.Text ?? "";
        if (!_captionIcon.Exists()) return;
        _captionIcon.Sprite = option?.Icon;
        _captionIcon.SceneObject.SetActive(option?.Icon is not null);
    }

    public virtual void Open()
    {
        if (IsExpanded || !IsUsable || !_list.Exists() || !_item.Exists() || _options.Count == 0) return;
        _blocker = MakeBlocker();
        // Opens a copy, so the template stays hidden and unchanged for the next time.
        _opened = _list.SceneObject.Instantiate(Transform);
        _opened.Name = "Opened list";
        var front = _opened.Add<Canvas>();
        (front.HasOwnOrder, front.SortingOrder) = (true, InFront + 1);
        // Keys and pads stay in the list until it closes.
        _opened.Add<CanvasGroup>().HoldsNavigation = true;
        _opened.SetActive(true);
        // Must come before Place, which measures the entries.
        FillList(_opened);
        Place((RectTransform)_opened.Transform);
        // Listeners of ItemMade may have hidden or locked entries by now; those are passed over.
        var usable = _items.Where(item => item.SceneObject.ActiveSelf && item.Toggle.Interactable);
        // True sorts before false here and the sort is stable: the chosen entry comes first if
        // usable, otherwise the first usable one.
        var first = usable.OrderByDescending(item => item.Index == _value).FirstOrDefault();
        if (!first.Exists()) return;
        _opened.GetInChildren<ScrollView>()?.Center(first.Toggle.RectTransform);
        first.Toggle.Select();
    }

    public virtual void Close()
    {
        if (!IsExpanded) return;
        // Asked before the entries go. Only a selection that was inside the list returns to the
        // dropdown, so one made elsewhere is left alone.
        var hadSelection = _items.Exists(item => item.Exists() && item.Toggle.IsSelected);
        _items.Clear();
        _opened.OrNull()?.Destroy();
        _blocker.OrNull()?.Destroy();
        _opened = _blocker = null;
        if (hadSelection && IsUsable) Select();
    }

    void FillList(SceneObject opened)
    {
        // Taken from the opened copy, not from _item, so that new entries land in the list on
        // show.
        var template = opened.GetInChildren<DropdownItem>(includeInactive: true)!;
        template.SceneObject.SetActive(false);
        for (var i = 0; i < _options.Count; i++)
        {
            var item = template.Instantiate(template.Transform.Parent);
            item.Index = i;
            item.SceneObject.Name = $"Item {i}: {_options[i].Text}";
            item.Show(_options[i]);
            // Set without notice, or marking the current entry would itself count as a choice.
            item.Toggle.SetIsOnWithoutNotify(i == _value);
            // The toggle's new state is ignored: switching the chosen entry off chooses it again,
            // and Set then finds an equal value.
            item.Toggle.ValueChanged.Add(_ => Choose(item));
            item.SceneObject.SetActive(true);
            _items.Add(item);
            ItemMade.Raise(item);
        }
    }

    /// <summary>
    /// Closes before setting the value, so listeners of ValueChanged find the list already closed.
    /// </summary>
    void Choose(DropdownItem item)
    {
        var index = item.Index;
        Close();
        Value = index;
    }

    void Place(RectTransform list)
    {
        // Sizes are only right after a layout pass; a second one at the end applies the final
        // height.
        list.RebuildLayout();
        var content = WantedHeight(list);
        var scale = Canvas.OrNull()?.ScaleFactor ?? 1;
        var own = RectTransform;
        // World distances are divided by the canvas scale, to compare them with heights in the
        // list's own units.
        var below = own.ToWorld(new(own.Rect.Min, 0)).Y / scale;
        var above = (Screen.Size.Y - own.ToWorld(new(own.Rect.Max, 0)).Y) / scale;
        // With 150 below, 400 above and 300 of content, 150 is less than both the limit of 240 and
        // the space above, so it opens upwards. With 200 below and 100 above it opens down, 192
        // high after the margin of 8.
        var opensDown = below >= MathF.Min(content, _mostHeight) || below >= above;
        var room = MathF.Max(60, (opensDown ? below : above) - 8);
        list.AnchorMin = new(0, opensDown ? 0 : 1);
        list.AnchorMax = new(1, opensDown ? 0 : 1);
        list.Pivot = new(0.5f, opensDown ? 1 : 0);
        list.SetOffsets(Vector2.Zero, Vector2.Zero);
        list.Height = MathF.Min(MathF.Min(content, _mostHeight), room);
        list.AnchoredPosition = new(0, opensDown ? -4 : 4);
        list.RebuildLayout();
    }

    /// <summary>
    /// Adds what surrounds the viewport to the content's wish: content 300, list 200 and viewport
    /// 190 give 310. Without a scroll view the list's own preferred height counts.
    /// </summary>
    static float WantedHeight(RectTransform list)
    {
        if (list.SceneObject.GetInChildren<ScrollView>() is not { } scroll || !scroll.Content.Exists())
            return list.AskedSize(1).Preferred;
        return scroll.Content.AskedSize(1).Preferred + list.Height - scroll.Viewport.Height;
    }

    /// <summary>Catches the click beside the list, which only closes it.</summary>
    SceneObject MakeBlocker()
    {
        var blocker = new SceneObject("Blocker", FrontOf());
        ((RectTransform)blocker.Transform).Stretch();
        var canvas = blocker.Add<Canvas>();
        (canvas.HasOwnOrder, canvas.SortingOrder) = (true, InFront);
        blocker.Add<ClickCatcher>().Clicked.Add(Close);
        return blocker;
    }

    /// <summary>
    /// The root canvas lets the blocker cover more than the dropdown; without a living one it hangs
    /// under the dropdown itself.
    /// </summary>
    Transform FrontOf() => Canvas.OrNull()?.Root is { IsAlive: true } root ? root.Transform : Transform;

    protected internal override void OnCreated()
    {
        base.OnCreated();
        if (_list.Exists()) _list.SceneObject.SetActive(false);
        // A template that wasn't assigned is looked for inside the list, inactive objects
        // included.
        if (!_item.Exists() && _list.Exists()) _item = _list.SceneObject.GetInChildren<DropdownItem>(includeInactive: true);
        ShowValue();
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        Texts.LanguageChanged.Value.Add(ShowValue);
        ShowValue();
    }

    protected internal override void OnDisabled()
    {
        Texts.LanguageChanged.Value.Remove(ShowValue);
        Close();
        base.OnDisabled();
    }

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (e.Button == MouseButton.Left) Open();
    }

    public virtual void OnSubmit(UiEvent e) => Open();

    public virtual void OnCancel(UiEvent e)
    {
        // Read before Close, which resets it; a cancel that found no open list isn't marked as
        // used here.
        e.IsUsed |= IsExpanded;
        Close();
    }
}
