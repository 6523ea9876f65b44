namespace WrackleGame;

/// <summary>A bearing's sign on the chart. That of the quest on the objectives' card stands out.</summary>
public sealed class BearingSign : Component
{
    [Authored] Image _icon = null!;
    [Authored] SceneObject _highlight = null!;

    public static bool IsTracked(IWorldMapCompassBearingTarget target) =>
        StoryManager.TryGetActiveQuest(out var quest) && target.Quest == quest;

    public void Show(IWorldMapCompassBearingTarget target)
    {
        _icon.Sprite = target.BearingIcon;
        _highlight.SetActive(IsTracked(target));
    }
}
