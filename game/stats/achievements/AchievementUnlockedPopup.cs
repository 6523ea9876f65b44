namespace WrackleGame;

public sealed class AchievementUnlockedPopup : UiElement
{
    [Authored] Image _icon = null!;
    [Authored] Label _title = null!, _description = null!;

    public void Activate(AchievementBase achievement)
    {
        SceneObject.SetActive(true);
        _icon.OverrideSprite = achievement.Icon;
        (_title.Term, _description.Term) = (achievement.Name, achievement.Description);
    }
}
