/*
 * Shows the icon of the player community's morale category, redrawn in the late frame after any
 * AgentMoraleUpdate.
 */
namespace WrackleGame;

/// <summary>The sign of the unhappiest drifter's band.</summary>
public sealed class CommunityMorale : SceneBehaviour
{
    [Authored] Image _icon = null!;

    bool _updateState = true;

    protected override void OnStarted() => GameEventDispatcher.AddListener(GameEventType.AgentMoraleUpdate, OnMoraleUpdate);

    protected override void OnLateFrame()
    {
        // The flag stays set while there is no player community, so the first draw waits for one.
        if (!_updateState || Community.PlayerCommunity is not { } town) return;
        _updateState = false;
        if (town.TryReturnCommunityMoraleCategory(out var category)) _icon.Sprite = category.Icon;
    }

    void OnMoraleUpdate(GameEvent? gameEvent) => _updateState = true;
}
