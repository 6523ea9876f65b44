using System.Collections;

namespace WrackleGame;

// Showing what keeps a building from being lifted.
public sealed partial class MoveBuildableCursorProperties : ITooltipProvider
{
    /// <summary>Each colour is held for this many seconds, divided by the number of flashes.</summary>
    [Authored] float _blinkRedDuration = 0.6f;
    [Authored, Limit(1)] int _blinkRedTimes = 3;
    [Authored] TermRef _blockingText;
    [Authored] Color _blockingColor = Color.White;

    readonly Dictionary<Renderer, Color> _tintsBeforeFlash = [];
    Routine? _blockingCoroutine;

    public string GetTooltip(TooltipBuilder tooltipBuilder) => _blockingText.Text;

    public Color GetColor(TooltipBuilder tooltipBuilder) => _blockingColor;

    void FlashBlockers(Buildable building, SelectionLink link)
    {
        List<VisualPrefab> blockers = [];
        if (building.TryGet<WalkwaySegment>(out var segment)) segment.ReturnBlockingNeighbours(blockers);
        else if (building.TryGet<WalkwayPonton>(out var ponton)) ponton.ReturnBlockingNeighbours(blockers);
        else building.Get<Hookable>()?.ReturnBlockingNeighbours(blockers);
        building.Get<DecorationSlots>()?.GetBlockingNeighbours(blockers);
        if (blockers.Count == 0) return;

        var heart = Construction.Townheart?.Buildable.SpawnedVisual;
        foreach (var renderer in blockers.Where(visual => visual != heart).SelectMany(
            visual => visual.GetAllInChildren<MeshRenderer>()))
            _tintsBeforeFlash.TryAdd(renderer, renderer.Tint);
        _blockingCoroutine = CoroutineMotor.StartRoutine(FlashRed(link));
    }

    IEnumerator FlashRed(SelectionLink link)
    {
        TooltipPanel.ShowTooltip(this, delayed: false);
        for (var step = 0; step < 2 * _blinkRedTimes; step++)
        {
            ShowRed(step % 2 == 0);
            yield return Wait.RealSeconds(_blinkRedDuration / _blinkRedTimes);
        }
        while (GameManager.CursorManager?.FindBuiltSelectionLink() == link) yield return null;
        TooltipPanel.HideTooltip(this);
    }

    void StopFlashRed()
    {
        _blockingCoroutine?.Stop();
        _blockingCoroutine = null;
        ShowRed(false);
        _tintsBeforeFlash.Clear();
        TooltipPanel.HideTooltip(this);
    }

    void ShowRed(bool isRed)
    {
        foreach (var (renderer, tint) in _tintsBeforeFlash) renderer.Tint = isRed ? new(1, 0, 0, 1) : tint;
    }
}
