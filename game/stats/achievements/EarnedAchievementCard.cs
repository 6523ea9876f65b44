namespace WrackleGame;

/// <summary>Shows an achievement if the player has it: for the credits, where there is no pop-up.</summary>
public sealed class EarnedAchievementCard : UiElement
{
    [Authored] AchievementBase _achievement = null!;
    [Authored] AchievementUnlockedPopup _page = null!;

    protected override void OnStarted()
    {
        if (Session.Profile?.IsAchievementUnlocked(_achievement) ?? false) _page.Activate(_achievement);
        else SceneObject.SetActive(false);
    }
}
