/*
 * Lays out one box for each duty column of its panel and steps them all together through the
 * panel. With a drifter, the row also shows the name and face, follows the selection and selects
 * the drifter on a click. The panel initializes a row once, right after making it, or along with
 * the columns for the newcomers' row.
 */
namespace WrackleGame;

/// <summary>A row of the standing orders: one drifter's duties, or those with which newcomers start.</summary>
public sealed class AssignmentPanelEntry : UiElement
{
    [Authored] Label _name = null!;
    [Authored] Image? _face;
    [Authored] Button? _selectButton;
    [Authored] SceneObject? _selectionHighlight;
    [Authored] Button _lowerButton = null!, _raiseButton = null!;
    [Authored] ChildBehaviourCache<AssignmentBox> _assignmentBoxes = new();

    readonly DoubleClickDetector _doubleClickDetector = new();
    AssignmentPanel _panel = null!;

    /// <summary>None in the newcomers' row.</summary>
    public Agent? Drifter { get; private set; }

    public void Initialize(Agent? agent, AssignmentPanel panel)
    {
        (Drifter, _panel) = (agent, panel);
        // Each call adds listeners and boxes, so a second Initialize on the same row would step
        // twice per click.
        _lowerButton.Clicked.Add(() => UpdatePriorityForAllTypes(increase: false));
        _raiseButton.Clicked.Add(() => UpdatePriorityForAllTypes(increase: true));
        foreach (var type in panel.DisplayedAssignments) _assignmentBoxes.Get(active: true).Initialize(agent, type);
        // The newcomers' row ends here, which is why its face, select button and highlight may be
        // left unset.
        if (!agent.Exists()) return;
        _selectButton!.Clicked.Add(SelectAgent);
        _face!.Texture = PortraitGenerator.ReturnPortraitTexture(agent.Descriptor);
        agent.OnSelectedEvent.Add(Highlight);
        agent.OnDeselectedEvent.Add(RemoveHighlight);
        // The events only report later changes, so a drifter who is already selected needs the
        // highlight set now.
        _selectionHighlight!.SetActive(Selector.ReturnIsSelected(agent.SceneObject));
        UpdateEntry();
    }

    public void UpdateEntry()
    {
        if (Drifter.Exists()) _name.Text = Drifter.Name;
        foreach (var box in _assignmentBoxes.Instances) box.Refresh();
    }

    /// <summary>
    /// Throws when the row has no box of this type, so callers must pass one of the panel's
    /// displayed duties.
    /// </summary>
    public AssignmentBox ReturnBox(AssignmentType type) => _assignmentBoxes.Instances.First(box => box.Type == type);

    public void UpdatePriorityForAllTypes(bool increase) => _panel.StepAll(_assignmentBoxes.Instances, increase);

    void SelectAgent()
    {
        Selector.Select(Drifter!.SceneObject, ObjectType.CommunityMember, playSelectionSound: true);
        // The first click selects, and a second one in quick succession also locks the camera on
        // the drifter.
        if (_doubleClickDetector.IsDoubleClick()) CameraController.Instance?.Lock(Drifter.SceneObject, zoomLevel: 0);
    }

    void Highlight() => _selectionHighlight!.SetActive(true);

    void RemoveHighlight() => _selectionHighlight!.SetActive(false);
}
