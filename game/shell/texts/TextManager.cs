namespace WrackleGame;

/// <summary>Fills in what texts say about the running game, as in "Day {CURRENTDAY}".</summary>
public sealed partial class TextManager : Component, ITextParameters
{
    const string Hotkey = "%HOTKEY%";

    /// <summary>What holds in this game: "{FUEL: over a fire}" is said only where stoves burn fuel.</summary>
    public static (bool BurnsFuel, bool MindsWeather, bool HasStory, bool EatsAtDawn) Rules => (ProducerEnergy.DoStovesBurnFuel,
        WeatherManager.HasFlag(WeatherFlags.CropModifiers), WorldManager.GameMode != GameMode.Classic,
        DietVital.Mode == DietVitalMode.OncePerDay);

    protected override void OnCreated() => Texts.AddProvider(this);

    protected override void OnDestroyed() => Texts.RemoveProvider(this);

    public string? GetParameterValue(string name) => name switch
    {
        _ when name.Length > 0 && ActorDescriptor.TryGet<ActorDescriptor>(out var actor, name) => actor.Name,
        _ when name.StartsWith("FUEL:", StringComparison.Ordinal) => SaidIf(Rules.BurnsFuel, name),
        _ when name.StartsWith("CLIMATE:", StringComparison.Ordinal) => SaidIf(Rules.MindsWeather, name),
        _ when name.StartsWith("STORY:", StringComparison.Ordinal) => SaidIf(Rules.HasStory, name),
        _ when name.StartsWith("DAWN:", StringComparison.Ordinal) => SaidIf(Rules.EatsAtDawn, name),
        // Heads a page about things that the story brings.
        "ONLYINSTORY" => TechTreeRequirement.OnlyInStory is { } remark ? $"<style=lead>{remark}.</style> " : "",
        "RADIOADVICE" => GameManager.RadioMessagesManager.Advice,
        "COMMUNITYNAME" => Community.PlayerCommunity?.Name,
        "CURRENTDAY" => GameManager.TimeManager?.Days.Count.ToString(),
        "DAYMINUTES" => $"{TimeManager.CycleDuration / 60:0.#}",
        "HUNGERDAYSLIMIT" => DayLimitOf(VitalType.Hunger),
        "THIRSTDAYSLIMIT" => DayLimitOf(VitalType.Thirst),
        _ => null,
    };

    static string SaidIf(bool isTrue, string name) => isTrue ? name[(name.IndexOf(':') + 1)..] : "";

    static string DayLimitOf(VitalType vital) =>
        $"{AgentDescriptor.GetProperties().VitalProperties.GetDietVitalSettings(vital).DayLimit}";

    /// <summary>The key of an input action, on its cap; nothing when it has none or the player holds a gamepad.</summary>
    public static string ReplaceHotkey(string text, int actionId) =>
        WrackleInputManager.TryActiveControllerActionKeyCode(actionId, out var key)
        ? text.Replace(Hotkey, LinguoLanguageData.OnCap(LinguoLanguageData.GetKeyName(key)), StringComparison.OrdinalIgnoreCase)
        : ReplaceVariablesWithEmptyString(text);

    /// <summary>For texts that stand where no key is offered.</summary>
    public static string ReplaceVariablesWithEmptyString(string text) =>
        text.Replace(Hotkey, "", StringComparison.OrdinalIgnoreCase);
}
