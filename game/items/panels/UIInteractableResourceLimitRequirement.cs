namespace WrackleGame;

/// <summary>Met for good once the town makes something that can be limited.</summary>
public sealed class UIInteractableResourceLimitRequirement : UIInteractableRequirementBase
{
    protected override void OnLateFrame()
    {
        Check();
        Enabled = !IsMet;
    }

    protected override bool ReturnIsMet() => GameManager.ResourceManager?.HasResourceLimit() == true;
}
