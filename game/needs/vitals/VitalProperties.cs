namespace WrackleGame;

/// <summary>What drifters need, and how long they can go without.</summary>
public sealed class VitalProperties : Asset
{
    [Authored] DietVital.Settings[] _dietVitalSettings = [];
    [Authored] NotificationProperties? _defaultDeathNotification;
    [Authored] NotificationProperties? _diedOfHungerNotification;
    [Authored] NotificationProperties? _diedOfThirstNotification;
    [Authored] AssignmentType[] _assignmentTypes = [];
    [Authored] int _pollutionMaximum = 10;
    [Authored] int _pollutionReturn = 5;
    [Authored] Disease[] _diseases = [];

    /// <summary>The duties that a newcomer has from the start.</summary>
    public IReadOnlyList<AssignmentType> AssignmentTypes => _assignmentTypes;

    public int PollutionMaximum => _pollutionMaximum;

    /// <summary>The level to which pollution falls when a disease breaks out.</summary>
    public int PollutionReturn => _pollutionReturn;

    public IReadOnlyList<Disease> Diseases => _diseases;

    public DietVital.Settings GetDietVitalSettings(VitalType type) =>
        Array.Find(_dietVitalSettings, entry => entry.Vital == type) ?? new();

    public NotificationProperties? ReturnDeathNotification(VitalType cause) => cause switch
    {
        VitalType.Hunger => _diedOfHungerNotification,
        VitalType.Thirst => _diedOfThirstNotification,
        _ => _defaultDeathNotification,
    };
}
