/*
 * Shows the player community's beauty score, or 0 without a community, and redraws it on
 * BeautyScoreUpdated.
 */
namespace WrackleGame;

public sealed class TownBeautyTracker : SceneBehaviour
{
    [Authored] Label _textField = null!;

    protected override void OnStarted()
    {
        Community.PlayerCommunity?.BeautyScoreUpdated.Add(UpdateBeautyScore);
        UpdateBeautyScore();
    }

    void UpdateBeautyScore() => _textField.Text = $"{Community.PlayerCommunity?.BeautyScore ?? 0}";
}
