/*
 * Orders a building's salvage, or calls it off once ordered: IsSalvageOrdered is read again for
 * the look, the text and the click, so that these agree.
 */
namespace WrackleGame;

public sealed class BuildableActionDeconstruct : BuildableAction
{
    [Authored] ActionData _salvage, _cancel;

    public override bool IsEnabled => Selectable is { IsAlive: true, Properties.ShowDurabilityElements: true };

    protected override ActionData Look => IsCancel ? _cancel : _salvage;

    bool IsCancel => Building.IsSalvageOrdered;

    /// <summary>
    /// An order already given skips the check, so a reason is shown just for an order that would be
    /// refused.
    /// </summary>
    public override TermRef GetDescription() =>
        IsCancel || Building.CanBeDeconstructed(out var reason) ? Look.Description : reason;

    public override void Trigger()
    {
        if (IsCancel) Building.CancelDeconstruction();
        else if (Building.CanBeDeconstructed(out _)) Building.Salvage();
    }

    public override void RadialMenuSelect(RadialMenu menu)
    {
        if (!IsCancel && Building.CanBeDeconstructed(out _)) menu.SetDeconstructInfo(Building);
    }
}
