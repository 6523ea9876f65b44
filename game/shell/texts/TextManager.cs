namespace WrackleGame;

/// <summary>Fills in what texts say about the running game, as in "Day {CURRENTDAY}".</summary>
public sealed partial class TextManager : Component, ITextParameters
{
    const string Hotkey = "%HOTKEY%";

    protected override void OnCreated() => Texts.AddProvider(this);

    protected override void OnDestroyed() => Texts.RemoveProvider(this);

    public string? GetParameterValue(string name) => name switch
    {
        _ when name.Length > 0 && ActorDescriptor.TryGet<ActorDescriptor>(out var actor, name) => actor.Name,
        // Said only where stoves need it.
        _ when name.StartsWith("FUEL:", StringComparison.Ordinal) =>
            ProducerEnergy.DoStovesBurnFuel ? name["FUEL:".Length..] : "",
        // Said only where it can come true.
        _ when name.StartsWith("STORY:", StringComparison.Ordinal) =>
            TechTreeRequirement.OnlyInStory is null ? name["STORY:".Length..] : "",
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
