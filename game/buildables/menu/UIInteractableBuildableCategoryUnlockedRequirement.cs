namespace WrackleGame;

/// <summary>A drawer has something in it. Once it has, it stays so.</summary>
public sealed class UIInteractableBuildableCategoryUnlockedRequirement : UIInteractableRequirementBase
{
    [Authored] BuildableCreation.PlaceableFlags _categories;

    protected override void OnStarted()
    {
        GameEventDispatcher.AddListener(GameEventType.UnlockableUnlocked, Check);
        Check();
    }

    protected override bool ReturnIsMet() => IsMet || BuildableCreation.HasCards(_categories);
}
