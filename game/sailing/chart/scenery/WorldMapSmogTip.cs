/*
 * Compares the pointer's place with the one of the frame before, and asks the map for smog there
 * once it rests. The region found is kept for GetTooltip.
 */
namespace WrackleGame;

/// <summary>Says what the hatching means, once the pointer rests on such water.</summary>
public sealed class WorldMapSmogTip : Component, ITooltipProvider
{
    WorldRegionProperties? _region;
    Vector3 _pointer;

    protected override void OnFrame()
    {
        var map = WorldMapManager.WorldMap!;
        map.WorldCameraController.TryReturnPointerPosition(out var pointer, out _);
        // Less than about a pixel's movement counts as rest, whatever the zoom.
        var isAtRest = pointer.IsInRange(_pointer, map.WorldCameraController.UnitsPerPixelAt(pointer));
        _pointer = pointer;
        _region = isAtRest ? map.ReturnPointedSmog(pointer) : null;
        if (_region is null) TooltipPanel.HideTooltip(this);
        else if (TooltipPanel.Provider is null) TooltipPanel.ShowTooltip(this, delayed: true);
    }

    /// <summary>
    /// OnFrame no longer runs then and couldn't hide it.
    /// </summary>
    protected override void OnDisabled() => TooltipPanel.HideTooltip(this);

    public string GetTooltip(TooltipBuilder tooltipBuilder) =>
        _region is { } region ? $"<b>{region.Name.Text}</b>\n{FoulWater.Warning}" : "";
}
