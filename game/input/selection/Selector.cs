/*
 * Keeps at most one SelectionLink as the current choice and announces changes through a shared
 * signal. CreateInstance must come first: without an instance Select and Deselect do nothing and
 * Selection is null. Update runs the mouse gesture: a press opens a frame and sets
 * UIState.Selecting, the release tries the frame's contents, then the link under the cursor, and
 * otherwise clears the choice. New choices end in SelectObject, which lets the old link go through
 * DeselectObject before it tells the new one.
 */
using static WrackleGame.CtlmapConsts.Action;

namespace WrackleGame;

/// <summary>Holds the one thing that is chosen, and turns clicks and frames drawn with the mouse into a choice.</summary>
public sealed class Selector
{
    /// <summary>Of all that a frame holds, the first of these kinds wins.</summary>
    static readonly ObjectType[] FrameOrder =
        [ObjectType.Agent, ObjectType.CommunityMember, ObjectType.Bird, ObjectType.Marker,
            ObjectType.Buildable, ObjectType.Landmark];

    static readonly PerScene<Selector?> Current = new(() => null);
    static readonly PerScene<Signal> Updated = new(() => new());

    SelectionLink? _selectedObject;
    ObjectType _selectedObjectType;
    Vector2 _anchor;

    Selector() { }

    static Selector? Instance => Current.Value;

    [OnlyAlive] public static SelectionLink? Selection => Instance?._selectedObject.OrNull();

    /// <summary>
    /// Goes through Selection, so a destroyed link gives None even while the field still holds its
    /// kind.
    /// </summary>
    public static ObjectType SelectedType => Selection is not { } ? ObjectType.None : Instance!._selectedObjectType;

    /// <summary>Another thing is chosen, or nothing any more.</summary>
    public static Signal SelectedObjectsUpdatedEvent => Updated.Value;

    public static Selector CreateInstance()
    {
        if (Instance is { } existing)
        {
            Log.Warning(
                "An instance of Selector has already been instantiated! Did you forget to call Selector.DestroyInstance()?");
            return existing;
        }
        return Current.Value = new();
    }

    public static void DestroyInstance()
    {
        Updated.Value.Clear();
        Current.Value = null;
    }

    public static void Select(SelectionLink link, bool playSelectionSound = true) =>
        Instance?.SelectObject(link, link.Type, playSelectionSound);

    /// <summary>
    /// The kind given here is stored in place of the link's own Type, and SelectedType then reports
    /// it.
    /// </summary>
    public static void Select(SceneObject objectToSelect, ObjectType objectType, bool playSelectionSound)
    {
        if (objectType != ObjectType.None)
            Instance?.SelectObject(objectToSelect.GetInChildren<SelectionLink>(), objectType, playSelectionSound);
    }

    public static void Deselect(SelectionLink? link) => Instance?.DeselectObject(link);

    public static void Deselect(SceneObject selected) => Deselect(selected.GetInChildren<SelectionLink>());

    public static void Deselect(IReadOnlyList<SelectionLink> links)
    {
        foreach (var link in links) Deselect(link);
    }

    /// <summary>
    /// Raises the signal even if nothing was chosen, and twice if something was, since
    /// DeselectObject raises it as well.
    /// </summary>
    public static void DeselectAll()
    {
        if (Instance is not { } selector) return;
        selector.DeselectObject(selector._selectedObject);
        SelectedObjectsUpdatedEvent.Raise();
    }

    public static bool ReturnIsSelected(SceneObject selected) => Selection is { } link && link.ObjectToSelect == selected;

    /// <summary>
    /// None accepts any kind. The component is sought on ObjectToSelect, not on the link.
    /// </summary>
    public static T? ReturnSelectedObjectComponent<T>(ObjectType objectType = ObjectType.None) where T : class =>
        Selection is { ObjectToSelect: { } selected } && (objectType == ObjectType.None || objectType == SelectedType)
            ? selected.Get<T>()
            : null;

    /// <summary>A frame's clicks with a pointer or a finger.</summary>
    public void Update(Vector2 cursor, SelectionLink? cursorSelectionLink)
    {
        // With a tool in hand a click is the tool's, and what is chosen stays so.
        if (WrackleInputManager.GetButtonDown(Interact) && UIManager.State == UIState.Normal
            && !CursorManager.HasTool && !WrackleInputManager.IsPointerOverUI)
        {
            _anchor = cursor;
            SelectionFrame.Instance?.InitializeFrame(cursor);
            UIManager.SetState(UIState.Selecting);
        }
        if (UIManager.State != UIState.Selecting) return;
        SelectionFrame.Instance?.DrawSelectionFrame(cursor);
        // Tested before the release, so Escape in the same frame as letting go still keeps the old
        // choice.
        if (WrackleInputManager.GetButtonDown(Escape)) CancelFrame();
        else if (!WrackleInputManager.GetButton(Interact))
        {
            CancelFrame();
            // If IsDrag rejects the gesture, the frame attempt fails and the link under the cursor
            // at release counts, without a test of IsSelectable.
            if (TrySelectInFrame(cursor) || TrySelectUnderCursor(cursorSelectionLink)) SelectedObjectsUpdatedEvent.Raise();
            else DeselectAll();
        }
    }

    /// <summary>Drops the frame and keeps what is chosen.</summary>
    public void CancelFrame()
    {
        if (UIManager.State != UIState.Selecting) return;
        SelectionFrame.Instance?.HideFrame();
        UIManager.SetState(UIState.Normal);
    }

    bool TrySelectInFrame(Vector2 cursor)
    {
        if (!SelectionFrame.IsDrag(_anchor, cursor) || CameraController.MainCamera is not { } camera) return false;
        // Makes the drag's direction irrelevant: from (300, 80) to (100, 200) gives min (100, 80)
        // and max (300, 200).
        var (min, max) = (Vector2.Min(_anchor, cursor), Vector2.Max(_anchor, cursor));
        // Kinds form the outer loop, so an Agent beats a Landmark created earlier; within a kind
        // the oldest link wins.
        foreach (var type in FrameOrder)
            foreach (var link in SelectionLink.SelectionLinks)
            {
                if (link.Type != type || !link.IsActiveAndEnabled || !link.IsSelectable) continue;
                var point = camera.WorldToScreen(link.Transform.Position);
                // A point exactly on the frame's edge is outside.
                if (point.Z <= 0 || point.X <= min.X || point.X >= max.X || point.Y <= min.Y || point.Y >= max.Y) continue;
                SelectObject(link, type, playSelectionSound: true);
                // Also true when SelectObject declines, as for the link already chosen; false
                // would let Update go on and perhaps clear it.
                return true;
            }
        return false;
    }

    bool TrySelectUnderCursor(SelectionLink? link)
    {
        if (!link.Exists() || link.Type == ObjectType.None) return false;
        SelectObject(link, link.Type, playSelectionSound: true);
        return true;
    }

    void SelectObject(SelectionLink? link, ObjectType type, bool playSelectionSound)
    {
        // Choosing the same link again changes nothing: no sound, no signal, and the stored kind
        // stays.
        if (!link.Exists() || type == ObjectType.None || link == _selectedObject) return;
        // A notice or a late flight of the camera may ask for it while the chart or the architect has the screen.
        if (UIManager.Mode is UIState.Map or UIState.Architect) return;
        DeselectObject(_selectedObject);
        (_selectedObject, _selectedObjectType) = (link, type);
        // The fields are set by now, so listeners of OnSelected already read the new Selection.
        link.Select(playSelectionSound);
        HighlightManager.HighlightObject(link.OutlineRenderer);
        SelectedObjectsUpdatedEvent.Raise();
    }

    // Also for one that is being destroyed: it must not stay chosen.
    void DeselectObject(SelectionLink? link)
    {
        if (link is not { } || !ReferenceEquals(link, _selectedObject)) return;
        (_selectedObject, _selectedObjectType) = (null, ObjectType.None);
        // The fields are empty before anyone is told, so a listener that deselects the link again
        // stops at the first test.
        HighlightManager.ResetHighlight(link.OutlineRenderer);
        link.Deselect();
        SelectedObjectsUpdatedEvent.Raise();
    }
}
