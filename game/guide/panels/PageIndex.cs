namespace WrackleGame;

/// <summary>The line of an index that names one page.</summary>
public class PageIndex : Component
{
    [Authored] Selectable _selectable = null!;
    [Authored] Label _label = null!;
    [Authored] Image? _icon;

    /// <summary>In place of the icon, where flat signs and painted things stand in one index.</summary>
    [Authored] GuidePicture? _picture;
    [Authored] GameEventType _selectedEvent = GameEventType.OpenSurvivalGuidePage;

    /// <summary>Visible while its page is the one shown.</summary>
    [Authored] SceneObject? _highlight;

    public Selectable Selectable => _selectable;
    public IPage? Page { get; private set; }

    /// <summary>None for the entry of a category.</summary>
    public CategoryPageIndex? Parent { get; set; }

    protected Label Label => _label;

    protected override void OnCreated()
    {
        if (_selectable is Button button) button.Clicked.Add(Select);
    }

    // The language may have changed while it was hidden.
    protected override void OnEnabled()
    {
        if (Page is not null) _label.Text = Page.Name;
    }

    public virtual void Initialize(IPage page)
    {
        Page = page;
        page.SetIndex(this);
        _label.Text = page.Name;
        _picture.OrNull()?.Show(page.Icon);
        if (!_icon.Exists()) return;
        _icon.Sprite = page.Icon;
        _icon.SceneObject.SetActive(page.Icon is not null);
    }

    public void Select() => PageEvent.Dispatch(_selectedEvent, this);

    public void SetActivePageIndex(bool active) => _highlight.OrNull()?.SetActive(active);
}

/// <summary>An entry of an index was chosen.</summary>
public sealed class PageEvent(GameEventType eventType, PageIndex index) : GameEvent(eventType)
{
    public PageIndex Index => index;
    public IPage? Page { get; } = index.Page;

    public static void Dispatch(GameEventType eventType, PageIndex index) => new PageEvent(eventType, index).Dispatch();
}
