/*
 * Fills a dropdown with the language names, stores and saves the chosen index in the settings, and
 * follows language changes made elsewhere while it is enabled.
 */
namespace WrackleGame;

/// <summary>Lets the player choose among the languages of the game; can stand in any menu.</summary>
public sealed class LanguageDropdown : UiElement
{
    Dropdown _languageDropdown = null!;

    public void SetLanguage(int languageIndex)
    {
        // Picking the language that is already set writes no file.
        if (Settings.Instance is not { } settings || settings.GameplayPlayerData.SelectedLanguageIndex == languageIndex) return;
        settings.GameplayPlayerData.SelectedLanguageIndex = languageIndex;
        settings.Save();
        Log.Info($"Set language to {Texts.Language.Name}");
    }

    protected override void OnCreated()
    {
        _languageDropdown = GetInChildren<Dropdown>(includeInactive: true)!;
        _languageDropdown.AddOptions(Texts.Languages.Select(language => language.Name));
        _languageDropdown.ValueChanged.Add(SetLanguage);
    }

    protected override void OnEnabled()
    {
        Texts.LanguageChanged.Value.Add(Show);
        Show();
    }

    protected override void OnDisabled() => Texts.LanguageChanged.Value.Remove(Show);

    /// <summary>
    /// Options and index both come from the order of Texts.Languages. Setting silently keeps this
    /// from calling SetLanguage again.
    /// </summary>
    void Show() => _languageDropdown.SetValueWithoutNotify(Texts.Languages.ToList().IndexOf(Texts.Language));
}
