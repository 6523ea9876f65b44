namespace WrackleGame;

/// <summary>A place that drifters take apart item by item: a marker's circle of debris, or a landmark.</summary>
public interface ISalvageTarget
{
    /// <summary>Adds the nearest items to the drifter's load for as long as they fit.</summary>
    void PopulateItemsToHaul(ProjectAssignment assignment);

    ProjectBlocker ReturnProjectBlockers(Project project);

    bool ReturnIsSalvageableItem(Item item);

    bool ReturnHasSalvageableItems(Project project, Agent agent);

    bool ReturnIsSalvaged();

    float ReturnSalvageItemExperience(Item item);
}
