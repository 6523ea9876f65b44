namespace WrackleGame;

/// <summary>What drifters need, and how long they can go without.</summary>
public sealed class VitalProperties : Asset, ICrossChecked
{
    /// <summary>What a whole day's swimming brings in water that is at least so dirty.</summary>
    public readonly record struct Pollution(
        [field: Authored] PollutionLevels PollutionLevel, [field: Authored] float PollutionPerDay);

    [Authored] DietVital.Settings[] _dietVitalSettings = [];
    [Authored] NotificationProperties? _defaultDeathNotification;
    [Authored] NotificationProperties? _diedOfHungerNotification;
    [Authored] NotificationProperties? _diedOfThirstNotification;
    [Authored] AssignmentType[] _assignmentTypes = [];
    [Authored] int _pollutionMaximum = 10;
    [Authored] int _pollutionReturn = 5;
    [Authored] Disease[] _diseases = [];
    [Authored] Pollution[] _swimmingPollution = [];
    [Authored] TaggedItemPropertiesRandomizer _favouriteFoods = new();

    /// <summary>The duties that a newcomer has from the start.</summary>
    public IReadOnlyList<AssignmentType> AssignmentTypes => _assignmentTypes;

    public int PollutionMaximum => _pollutionMaximum;

    /// <summary>The level to which pollution falls when a disease breaks out.</summary>
    public int PollutionReturn => _pollutionReturn;

    public IReadOnlyList<Disease> Diseases => _diseases;
    public TaggedItemPropertiesRandomizer FavouriteFoods => _favouriteFoods;

    public void Initialize() => _favouriteFoods.Initialize();

    public DietVital.Settings GetDietVitalSettings(VitalType type) =>
        Array.Find(_dietVitalSettings, entry => entry.Vital == type) ?? new();

    public NotificationProperties? ReturnDeathNotification(VitalType cause) => cause switch
    {
        VitalType.Hunger => _diedOfHungerNotification,
        VitalType.Thirst => _diedOfThirstNotification,
        _ => _defaultDeathNotification,
    };

    public float ReturnSwimmingPollutionPerSecond(PollutionLevels water)
    {
        var perDay = 0f;
        foreach (var entry in _swimmingPollution)
            if (entry.PollutionLevel <= water) perDay = entry.PollutionPerDay;
        return TimeManager.DayDuration > 0 ? perDay / TimeManager.DayDuration : 0;
    }

    public IEnumerable<string> FindFaults(IReadOnlyList<Asset> assets)
    {
        foreach (var type in new[] { VitalType.Hunger, VitalType.Thirst })
            if (GetDietVitalSettings(type) is not { RequirementPerDay: > 0, Effects.Length: > 0 })
                yield return $"{type} needs settings with a requirement above 0 and at least one effect";
        if (_diseases.Length == 0) yield return "pollution needs at least one disease to bring";
        if (_pollutionReturn >= _pollutionMaximum) yield return "pollution must fall back to below its maximum";
        if (!_swimmingPollution.SequenceEqual(_swimmingPollution.OrderBy(entry => entry.PollutionLevel)))
            yield return "the swimming pollution must be listed from clean water to dirty";
        foreach (var kind in assets.OfType<ItemProperties>())
            if (kind.HasAnyTag(Item.Tags.Food) && kind.Tags != Item.Tags.Food)
                yield return $"the food '{kind}' has a second tag, so that eating it would still no hunger";
    }
}
