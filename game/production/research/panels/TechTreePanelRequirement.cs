namespace WrackleGame;

/// <summary>A badge on a node's card; one that isn't met has another colour.</summary>
public sealed class TechTreePanelRequirement : TechTreePanelIcon
{
    [Authored] Label _amountField = null!;
    [Authored] Image _background = null!;
    [Authored] BoxStyle _metStyle = null!, _unmetStyle = null!;

    public void Initialize(TechTreeRequirement requirement)
    {
        base.Initialize(requirement);
        _amountField.SceneObject.SetActive(requirement.TryGetAmount(out var amount));
        _amountField.Text = $"{amount}";
        _background.Style = requirement.IsMet() ? _metStyle : _unmetStyle;
    }
}
