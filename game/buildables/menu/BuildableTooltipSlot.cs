/*
 * Leaves it to a subclass to work out in UpdateSlot whether the need is met, to write the counter
 * and to pass the verdict to OverrideColor, which picks one of two inks.
 */
namespace WrackleGame;

/// <summary>Something that a building needs, coloured by whether the town has it.</summary>
public abstract class BuildableTooltipSlot : UiElement
{
    [Authored] Label _counter = null!;
    [Authored] Ink _validTextColor = null!;
    [Authored] Ink _invalidTextColor = null!;

    public Label Counter => _counter;

    public abstract void UpdateSlot();

    public virtual void OverrideColor(bool validColor) =>
        _counter.Color = (validColor ? _validTextColor : _invalidTextColor).Color;
}

public sealed class BuildableTooltipMooringPointSlot : BuildableTooltipSlot
{
    public override void UpdateSlot()
    {
        // Without a player community this is null, not true, so the slot reads 0/1.
        var isFree = Community.PlayerCommunity?.IsThereAMooringPointFree() == true;
        Counter.Text = isFree ? "1/1" : "0/1";
        OverrideColor(isFree);
    }
}
