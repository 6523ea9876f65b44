namespace WrackleGame;

// The layout editor, and the places that it keeps in the preferences.
public sealed partial class WrackleMobileControls
{
    [Authored] SceneObject _editor = null!;
    /// <summary>In the order of the pages.</summary>
    [Authored] Button[] _pageButtons = [];
    [Authored] Button _defaultsButton = null!, _discardButton = null!, _saveButton = null!;

    // The centres of the controls that were moved, by id, 0 to 1 from the safe area's lower left corner. The last moved is last.
    OrderedDictionary<string, Vector2> _positions = [], _draft = [];
    Page _editPage;

    OrderedDictionary<string, Vector2> Places => IsEditing ? _draft : _positions;

    public bool IsEditing { get; private set; }

    public static string Preference(string id, string axis) => $"Wrackle.TouchLayout.{id}.{axis}";

    public static void EditLayout() => Instance?.BeginLayoutEdit();

    public static void EditDefaultLayout()
    {
        EditLayout();
        Instance?.ResetDraft();
    }

    /// <summary>The control takes the place under the finger, and the others make room for as long as it stays there.</summary>
    public void Drag(TouchControl control, Vector2 screenCenter)
    {
        if (!_safeArea.ScreenToLocal(screenCenter, out var center)) return;
        _draft.Remove(control.Id);
        _draft.Add(control.Id, (center - _safeArea.Rect.Min) / _safeArea.Rect.Size);
        RefreshPositions();
    }

    void CreateEditor()
    {
        foreach (var page in Enum.GetValues<Page>()) _pageButtons[(int)page].Clicked.Add(() => ShowPage(page));
        _defaultsButton.Clicked.Add(ResetDraft);
        _discardButton.Clicked.Add(() => EndLayoutEdit(save: false));
        _saveButton.Clicked.Add(() => EndLayoutEdit(save: true));
    }

    void BeginLayoutEdit()
    {
        _draft = new(_positions);
        IsEditing = _canvas.Enabled = true;
        _editor.SetActive(true);
        ShowPage(Page.World);
        ResetInputs();
        RefreshPositions();
    }

    void ShowPage(Page shown)
    {
        _editPage = shown;
        foreach (var page in Enum.GetValues<Page>()) ShowOn(_pageButtons[(int)page], page == shown);
    }

    void ResetDraft()
    {
        _draft.Clear();
        RefreshPositions();
    }

    void EndLayoutEdit(bool save)
    {
        if (!IsEditing) return;
        if (save) SaveLayout();
        IsEditing = false;
        _editor.SetActive(false);
        RefreshPositions();
    }

    void SaveLayout()
    {
        _positions = new(_draft);
        foreach (var control in _controls)
        {
            var (x, y) = (Preference(control.Id, "x"), Preference(control.Id, "y"));
            if (_positions.ContainsKey(control.Id))
            {
                // Where it stands, also if it has made room.
                var position = _positions[control.Id] = control.RectTransform.AnchorMin;
                Preferences.Set(x, position.X);
                Preferences.Set(y, position.Y);
            }
            else
            {
                Preferences.Delete(x);
                Preferences.Delete(y);
            }
        }
        Preferences.Flush();
    }

    void LoadLayout()
    {
        foreach (var control in _controls)
        {
            var x = Preferences.GetFloat(Preference(control.Id, "x"), float.NaN);
            var y = Preferences.GetFloat(Preference(control.Id, "y"), float.NaN);
            if (float.IsFinite(x) && float.IsFinite(y)) _positions[control.Id] = new(x, y);
        }
    }
}
