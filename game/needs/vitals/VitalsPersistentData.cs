/*
 * Takes a snapshot of one Vitals as it is constructed, and writes it back in two passes. Restore
 * sets hunger, thirst, pollution and disease; RestoreReferences comes later and rebuilds the
 * projects, which depend on other objects. The public fields are what lies between the two.
 */
namespace WrackleGame;

[Serializable]
public sealed class VitalsPersistentData(Vitals vitals)
{
    public float HungerValue = vitals.Hunger.Value;
    public int HungerAmount = vitals.Hunger.Amount;
    public Diet.PD? FoodDiet = new(vitals.Hunger.Diet);
    public float ThirstValue = vitals.Thirst.Value;
    public int ThirstAmount = vitals.Thirst.Amount;
    public float PollutionAmountFloat = vitals.Pollution.Level;
    public DiseasePersistentData? CurrentDisease = vitals.Pollution.CurrentDisease?.ReturnPersistentData();
    public bool CurrentDiseaseDiagnosed = vitals.Pollution.CurrentDiseaseDiagnosed;

    /// <summary>
    /// OfType drops the nulls of vitals without a project, so the list may be empty.
    /// </summary>
    public List<ProjectPersistentData>? Projects =
        [.. vitals.Select(vital => vital.Project).OfType<Project>().Select(project => new ProjectPersistentData(project))];

    public void Restore(Vitals restored)
    {
        restored.Hunger.Restore(HungerValue, HungerAmount, FoodDiet);
        restored.Thirst.Restore(ThirstValue, ThirstAmount);
        restored.Pollution.Set(PollutionAmountFloat);
        // Without a saved disease RestoreDisease isn't called; the diagnosed flag is written
        // either way.
        if (CurrentDisease is not null) restored.Pollution.RestoreDisease(CurrentDisease);
        restored.Pollution.CurrentDiseaseDiagnosed = CurrentDiseaseDiagnosed;
    }

    /// <summary>When the meals and beds that the projects are about exist again.</summary>
    public void RestoreReferences(Vitals restored)
    {
        // A null list counts as empty, and a record that can't be restored is skipped without
        // stopping the rest.
        foreach (var record in Projects ?? [])
            if (record.TryRestore(out var project, communityProject: false)) restored.RestoreProject(project);
    }
}
