namespace WrackleGame;

public sealed class QuestCompletedPopup : UiElement
{
    [Authored] Label _questTitleLabel = null!;

    public void Activate(Quest quest)
    {
        SceneObject.SetActive(true);
        _questTitleLabel.Text = quest.Properties.QuestTitle.Text;
    }
}
