namespace WrackleGame;

/// <summary>Opens a list to choose from.</summary>
public sealed class CtlmapDropDown : CtlmapComponent
{
    [Authored] Dropdown _dropDown = null!;

    protected override void OnButtonDown() => _dropDown.Open();
}
