namespace WrackleGame;

/// <summary>Shows the town's unspent research points.</summary>
public sealed class ResearchPointCounter : SceneBehaviour
{
    [Authored] Label _text = null!;

    /// <summary>The bar that shows how near the next point is.</summary>
    [Authored] SceneObject _next = null!;
    /// <summary>In their place once there is nothing left to research.</summary>
    [Authored] SceneObject? _allKnownMark;
    /// <summary>Beside the points: what they are for, until there is nothing left to research.</summary>
    [Authored] Label? _purpose;
    [Authored] TermRef _toSpend, _allKnown;
    /// <summary>How points are earned, and what stands there once they are of no use any more.</summary>
    [Authored] TermRef _tip, _allKnownTip;

    protected override void OnEnabled()
    {
        GameEventDispatcher.AddListener(GameEventType.ResearchPointsUpdated, ShowPoints);
        GameEventDispatcher.AddListener(GameEventType.ResearchFinished, ShowPoints);
        ShowPoints(null);
    }

    protected override void OnDisabled()
    {
        GameEventDispatcher.RemoveListener(GameEventType.ResearchPointsUpdated, ShowPoints);
        GameEventDispatcher.RemoveListener(GameEventType.ResearchFinished, ShowPoints);
    }

    void ShowPoints(GameEvent? gameEvent)
    {
        _text.Text = $"{Community.PlayerCommunity?.Research.ResearchPoints ?? 0}";
        var isAllKnown = GameSettings.Instance!.TechTree.IsFullyUnlocked();
        _text.SceneObject.SetActive(!isAllKnown);
        _next.SetActive(!isAllKnown);
        _allKnownMark.OrNull()?.SetActive(isAllKnown);
        Get<Tooltip>()!.LocalizedText = isAllKnown ? _allKnownTip : _tip;
        if (_purpose.Exists()) _purpose.Term = isAllKnown ? _allKnown : _toSpend;
    }
}
