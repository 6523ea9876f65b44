using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Holds a voyage to the pace that the game is tuned for. A town that falls behind it is slow, not broken.</summary>
sealed class Pace
{
    sealed record Milestone(int Day, int People, int Sailed, string Stands);

    const int MostDaysWithoutNews = 4, LastDayWithNews = 55, HealthyDays = 20;

    /// <summary>Nobody should have to build it before foul water has shown what it is for.</summary>
    const string FirstRemedy = "house+wash_tub";

    /// <summary>Of the pollution at which a drifter falls ill, what a player takes notice of.</summary>
    const float NoticeableDirt = 0.2f;

    static readonly Milestone[] Milestones =
    [
        new(3, 3, 0, "salt_boiler kitchen workshop shelter"),
        new(5, 4, 1500, "research_station fishing_hut"),
        new(9, 5, 4000, "SalvagingBoat treadwheel"),
        new(14, 8, 8000, "tar_kiln Sails watchtower"),
        new(26, 13, 18000, "forge field house fishing_boat square"),
        new(39, 19, 28000, "machine_shop wind_turbine tug_boat school radio_station"),
        new(52, 24, 38000, "water_press laboratory rocket+rocket_guidance"),
        new(66, 26, 48000, "fusion_reactor ozone_shield"),
    ];

    int _progress, _lastNews;
    float _worstDirt;

    /// <summary>From there on, the ruins make ill whoever works in them for long, however early the town arrives.</summary>
    bool _hasSeenCity;

    /// <summary>
    /// The day on which the first of each kind of building stood, or was fitted with a module ("house+wash_tub").
    /// </summary>
    public Dictionary<string, int> FinishedOn { get; } = [];

    /// <summary>Where the voyage fell short, a line each.</summary>
    public HashSet<string> Shortfalls { get; } = [];

    /// <summary>Worse than slowness: somebody went a day without drink, or fell ill early and short of the city.</summary>
    public bool HasSeenHardship { get; private set; }

    public string Verdict => Shortfalls.Count == 0 ? "pace met" : $"pace missed: {string.Join("; ", Shortfalls)}";

    static Community Town => Community.PlayerCommunity!;

    public void Watch(int day)
    {
        var standing = Town.Buildables.Where(building => building.Stands()).SelectMany(Names).ToList();
        if (_progress > 0 && _worstDirt < NoticeableDirt && standing.Except(FinishedOn.Keys).Contains(FirstRemedy))
            Shortfalls.Add($"day {day}: there are wash tubs, and foul water has soiled nobody yet");
        foreach (var name in standing) FinishedOn.TryAdd(name, day);
        var progress = standing.Count + GameSettings.Instance!.TechTree.Nodes.Count(node => node.IsUnlocked());
        if (progress > _progress) _lastNews = day;
        _progress = progress;
        _hasSeenCity |= WorldManager.TryReturnCurrentRegion(out var region) && region.Type == WorldRegionType.City;
        foreach (var needs in Town.Agents.Select(drifter => drifter.Vitals))
        {
            _worstDirt = MathF.Max(_worstDirt, needs.Pollution.LevelNormalized);
            if (WentWithout(needs.Thirst)) NoteHardship($"day {day}: somebody has gone a day without drink");
            if (WentWithout(needs.Hunger)) Shortfalls.Add($"day {day}: somebody has gone a day without food");
            if (day <= HealthyDays && !_hasSeenCity && needs.Pollution.CurrentDisease is not null)
                NoteHardship($"day {day}: somebody is ill");
        }
    }

    public void EndDay(int day, float sailed)
    {
        if (day <= LastDayWithNews && day - _lastNews >= MostDaysWithoutNews)
            Shortfalls.Add($"day {day}: nothing built or learnt since day {_lastNews}");
        if (Array.Find(Milestones, milestone => milestone.Day == day) is not { } due) return;
        if (Town.Agents.Count < due.People) Shortfalls.Add($"day {day}: {Town.Agents.Count} of {due.People} people");
        if (sailed < due.Sailed) Shortfalls.Add($"day {day}: {sailed:F0} of {due.Sailed} m sailed");
        foreach (var name in due.Stands.Split(' ').Except(FinishedOn.Keys)) Shortfalls.Add($"day {day}: no {name} yet");
    }

    void NoteHardship(string what)
    {
        HasSeenHardship = true;
        Shortfalls.Add(what);
    }

    // Where needs run down steadily, a day of want is counted as soon as it begins.
    static bool WentWithout(DietVital need) => need.Amount > (DietVital.Mode == DietVitalMode.ConsumptionRate ? 1 : 0);

    static IEnumerable<string> Names(Buildable building) => building.Properties.Modules.Where(building.HasModule)
        .Select(module => $"{building.Properties.AssetName}+{((Asset)module).Name}").Prepend(building.Properties.AssetName)
        .Concat(building.Get<Boat>().OrNull() is { } boat ? [$"{boat.Type}"] : []);
}
