/*
 * Checks two ways of filling in game text. Placeholders in braces are answered from the running
 * game or from a component on the object that is passed along, and terms between percent signs are
 * swapped for their translations in the label itself. In both, a name that nothing answers to
 * stays as written.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class GameTextsTests : GameTest
{
    sealed class Portrait : Component, ILocalizationGenderProvider
    {
        public EGender LocalizationGender { get; set; }
    }

    [Fact]
    public void Texts_speak_of_the_town_the_day_and_the_drifter_they_stand_beside()
    {
        StartGame();
        Community.PlayerCommunity!.Name = "Wet Boots";
        var portrait = new SceneObject("portrait").Add<Portrait>();
        const string text = "Day {CURRENTDAY} in {COMMUNITYNAME}: {GENDER:he/she} sails. {NOBODY}";
        // The gender has not been set yet, and the enum's default picks the second word, "she".
        Assert.Equal("Day 1 in Wet Boots: she sails. {NOBODY}", Texts.Fill(text, portrait.SceneObject));
        portrait.LocalizationGender = EGender.Male;
        Assert.Equal("Day 1 in Wet Boots: he sails. {NOBODY}", Texts.Fill(text, portrait.SceneObject));
        // Without a slash there is nothing to choose between: the text comes back whole and one
        // message is logged.
        Assert.Equal("they", ILocalizationGenderProvider.SelectGenderedText("they", EGender.Male));
        Assert.Contains("separator", Assert.Single(TakeLog()).Message);
    }

    [Fact]
    public void Terms_between_percent_signs_are_translated_in_place()
    {
        Content.LoadText("""
            Template sign:
              Label: { text: "%Difficulty_Custom% or %Nothing%" }
              LinguoLocalizorKeyReplacer: { text: / }
            """);
        var sign = Assets.Get<Template>("sign").Root.Instantiate();
        sign.Get<LinguoLocalizorKeyReplacer>()!.ReplaceTerms();
        Assert.Equal("Custom or %Nothing%", sign.Get<Label>()!.Text);
    }
}
