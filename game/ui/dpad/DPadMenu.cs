using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>A list of the actions that can be done now, below the name and description of the selected one.</summary>
public class DPadMenu : DPadMenuBase, ISelectableGroupFirstSelectedProvider
{
    [Authored] SelectableGroup _selectableGroup = null!;
    [Authored] ActionBase[] _actions = [];
    [Authored] ChildBehaviourCache<ActionTrigger> _actionTriggers = null!;
    [Authored] Label? _titleField;
    [Authored] Label? _descriptionField;

    public override bool HasEntries => Array.Exists(_actions, IsOffered);

    // A talk that begins meanwhile takes the buttons that the menu would read.
    protected override void OnFrame()
    {
        if (!UIManager.IsPaused && UIManager.HasFlagsSet(PanelContainerFlags.BlockDPadInput)) Disable();
        else base.OnFrame();
    }

    public override void Enable(int triggerAction)
    {
        _actionTriggers.Reset();
        foreach (var action in _actions.Where(IsOffered)) Show(_actionTriggers.Get(), action);
        _actionTriggers.Trim();
        base.Enable(triggerAction);
        _selectableGroup.Initialize(clearSelected: true);
    }

    public override void Trigger()
    {
        if (_selectableGroup.Selected is not ActionTrigger trigger) Disable();
        else
        {
            Disable();
            trigger.Trigger();
        }
    }

    /// <summary>The menu opens on how things are: the current speed, the open overlay.</summary>
    public bool TryGetFirstSelected([NotNullWhen(true)] out Selectable? control)
    {
        control = _actionTriggers.Instances.Take(_actionTriggers.Count).FirstOrDefault(trigger => trigger.Action!.IsSelected);
        return control.Exists();
    }

    static bool IsOffered(ActionBase action) => action is { IsEnabled: true, IsInteractable: true };

    void Show(ActionTrigger trigger, ActionBase action)
    {
        trigger.IgnoresSubmit = true;
        trigger.OnSelected.Remove(Describe);
        trigger.OnSelected.Add(Describe);
        trigger.Initialize(action);
    }

    void Describe(ActionTrigger trigger)
    {
        if (trigger.Action is not { } action) return;
        if (_titleField.Exists()) _titleField.Text = action.GetLabel().Text;
        if (_descriptionField.Exists())
            _descriptionField.Text = TextManager.ReplaceVariablesWithEmptyString(action.GetDescription().Text);
    }
}
