namespace WrackleGame;

/// <summary>A D-pad menu that holds the cards of a build menu beside its actions.</summary>
public sealed class DPadMenuBuildableCreation : DPadMenu
{
    [Authored] Panel _buildableCreation = null!;

    bool _initialized;

    public override bool HasEntries => true;

    public override void Enable(int triggerAction)
    {
        if (!_initialized) _buildableCreation.Initialize();
        _initialized = true;
        base.Enable(triggerAction);
    }

    public override void Trigger()
    {
        IBuildableToggle.Selected?.Trigger();
        base.Trigger();
    }
}
