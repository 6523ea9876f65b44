namespace WrackleGame;

/// <summary>The time that is left in the open book, which all students of the town share.</summary>
public sealed partial class CommunityResearch
{
    public float StudyTime { get; private set; }
    public static ItemProperties StudyItem => Gameplay.StudyItem;

    static GameplaySettings Gameplay => GameSettings.Instance!.GameplaySettings;

    public bool HasStudyTime() => StudyTime > 0 || community.Inventory.ReturnCount(StudyItem) > 0;

    public float RemainingStudyTimeNormalized() => StudyTime / Gameplay.StudyTimePerItem;

    public static float GetStudyExperiencePerSecond() => Gameplay.StudyExperiencePerItem / Gameplay.StudyTimePerItem;

    public void RestoreStudyTime(float studyTime) => StudyTime = studyTime;

    /// <summary>The seconds granted. A book is used up only when the open one can't cover them, that store's first.</summary>
    public float AllocateStudyTime(float deltaTime, Storage storage)
    {
        if (deltaTime > StudyTime && TryUseStudyItem(storage)) StudyTime += Gameplay.StudyTimePerItem;
        var granted = MathF.Min(StudyTime, deltaTime);
        StudyTime -= granted;
        return granted;
    }

    bool TryUseStudyItem(Storage storage) =>
        (storage.TryReserveItem(StudyItem, out var item) || community.Inventory.TryReserveItem(StudyItem, out item))
        && item.TakeFromInventory();
}
