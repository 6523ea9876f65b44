/*
 * Keeps a start and cancel button, a choice of way and a counter in step with one action. The
 * action holds the state: input is written to it, and UpdateState then reads everything back. The
 * button alone is also updated each frame.
 */
namespace WrackleGame;

/// <summary>A row that starts and cancels a single action, with the way to get there and how many go.</summary>
public sealed class LandmarkActionUIButtons : UiElement
{
    [Authored] LandmarkActionUIProjectToggle _projectToggle = null!;
    [Authored] CounterBase _agentCounter = null!;
    [Authored] TooltipButton _button = null!;
    [Authored] Label _buttonText = null!;
    [Authored] TermRef _cancelText;

    ILandmarkAction? _landmarkAction;

    protected override void OnCreated()
    {
        _projectToggle.Changed.Add(UpdateState);
        _agentCounter.OnValueChanged.Add(SetAssignmentLimit);
        _button.Clicked.Add(StartOrCancel);
    }

    // The town may come within reach, or leave it, without a word from the action.
    protected override void OnFrame()
    {
        if (_landmarkAction is { } action) UpdateButton(action);
    }

    public void Initialize(ILandmarkAction action)
    {
        // Leaves the former action first, so that its updates no longer redraw this row.
        _landmarkAction?.UpdatedEvent.Remove(OnActionUpdated);
        _landmarkAction = action;
        action.UpdatedEvent.Add(OnActionUpdated);
        UpdateState();
    }

    public void UpdateState()
    {
        if (_landmarkAction is not { } action) return;
        // A completed action hides the row, but the subscription stays, so a later update can show
        // it again.
        SceneObject.SetActive(!action.IsCompleted);
        if (action.IsCompleted) return;
        UpdateButton(action);
        // Comes before the counter is set up, which then shows the limit that the action holds
        // afterwards.
        action.SetAssignmentLimit(action.AssignmentLimit);
        _agentCounter.SceneObject.SetActive(action.AssignmentLimitMaximum > 1);
        _agentCounter.Initialize(action.AssignmentLimitMinimum, action.AssignmentLimitMaximum, action.AssignmentLimit);
        // The way can be changed only before the start. A boat also needs enough mooring points:
        // with a minimum of 2 and a single point, only swimming is open.
        var mayChoose = action.State == ILandmarkActionStates.Inactive;
        _projectToggle.SetInteractable(mayChoose, mayChoose && action.MooringPointCount >= action.AssignmentLimitMinimum);
    }

    void UpdateButton(ILandmarkAction action)
    {
        var isActive = action.State == ILandmarkActionStates.Active;
        _buttonText.Text = (isActive ? _cancelText : action.ActivateText).Text;
        // A running action can be cancelled whether or not it could be started now.
        _button.Interactable = isActive || action.ReturnIsInteractable();
        // This sets the tooltip for the chosen way, so the action's own reason must follow to
        // replace it.
        _projectToggle.Initialize(action, _button);
        if (action.TryReturnInteractableTooltip(out var ownReason)) _button.SetTooltipMessage(ownReason);
    }

    void OnActionUpdated(ILandmarkAction action) => UpdateState();

    void SetAssignmentLimit(int limit)
    {
        _landmarkAction?.SetAssignmentLimit(limit);
        UpdateState();
    }

    void StartOrCancel()
    {
        // Any state other than inactive counts as something to cancel.
        if (_landmarkAction?.State == ILandmarkActionStates.Inactive) _landmarkAction.Activate();
        else _landmarkAction?.Deactivate();
    }
}
