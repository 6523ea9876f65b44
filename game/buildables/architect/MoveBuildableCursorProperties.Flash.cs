/*
 * Answers a refused lift: ExplainRefusal picks the text, FindBlockers collects the renderers of
 * what holds the building together with their tints, and the FlashRed routine shows the tooltip
 * and blinks them. The tints in _tintsBeforeFlash are the only way back from red, so StopFlashRed
 * must paint them back before it clears them.
 */
using System.Collections;

namespace WrackleGame;

// Showing what keeps a building from being lifted.
public sealed partial class MoveBuildableCursorProperties : ITooltipProvider
{
    /// <summary>Each colour is held for this many seconds, divided by the number of flashes.</summary>
    [Authored] float _blinkRedDuration = 0.6f;
    /// <summary>
    /// At least 1, as FlashRed divides by it.
    /// </summary>
    [Authored, Limit(1)] int _blinkRedTimes = 3;
    [Authored] TermRef _blockingText;
    /// <summary>For a site, for what is being upgraded or taken down, and for beds that are being sown.</summary>
    [Authored] TermRef _unfinishedText;
    [Authored] TermRef _heartText, _boatText;
    [Authored] Color _blockingColor = Color.White;

    readonly Dictionary<Renderer, Color> _tintsBeforeFlash = [];
    Routine? _blockingCoroutine;
    TermRef _refusal;

    public string GetTooltip(TooltipBuilder tooltipBuilder) => _refusal.Text;

    public Color GetColor(TooltipBuilder tooltipBuilder) => _blockingColor;

    void ExplainRefusal(Buildable building, SelectionLink link)
    {
        var isFinished = building.BuildPhase == BuildPhase.Finished;
        var isHeart = building == Construction.Townheart.OrNull()?.Buildable;
        var isBoat = building.Get<Boat>().Exists();
        var isWorkedAt = !isFinished || building.Get<DecorationSlots>().OrNull()?.IsDraggable() == false;
        // The first match wins, so a heart that is still being upgraded is explained as the heart.
        _refusal = isHeart ? _heartText : isBoat ? _boatText : isWorkedAt ? _unfinishedText : _blockingText;
        // FindBlockers runs only for a finished building that is neither heart nor boat; the
        // others get their text without any flashing.
        if (!isFinished || isHeart || isBoat || FindBlockers(building))
            _blockingCoroutine = CoroutineMotor.StartRoutine(FlashRed(link));
    }

    /// <summary>Chooses what will flash; false when nothing hangs from the building.</summary>
    bool FindBlockers(Buildable building)
    {
        List<VisualPrefab> blockers = [];
        if (building.TryGet<WalkwaySegment>(out var segment)) segment.ReturnBlockingNeighbours(blockers);
        else if (building.TryGet<WalkwayPonton>(out var ponton)) ponton.ReturnBlockingNeighbours(blockers);
        else building.Get<Hookable>()?.ReturnBlockingNeighbours(blockers);
        building.Get<DecorationSlots>()?.GetBlockingNeighbours(blockers);

        // The heart is never painted, yet it counts in the result, so a building held by the heart
        // alone still gets its tooltip.
        var heart = Construction.Townheart?.Buildable.SpawnedVisual;
        foreach (var renderer in blockers.Where(visual => visual != heart).SelectMany(
            visual => visual.GetAllInChildren<MeshRenderer>()))
            _tintsBeforeFlash.TryAdd(renderer, renderer.Tint);
        return blockers.Count > 0;
    }

    IEnumerator FlashRed(SelectionLink link)
    {
        TooltipPanel.ShowTooltip(this, delayed: false);
        // With 3 flashes and 0.6 seconds there are 6 steps of 0.2 seconds: red on 0, 2 and 4, the
        // own tint on 1, 3 and 5, so the blinking ends with the tints restored.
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
