using WrackleGame;

namespace Wrackle.Tests;

/// <summary>The test language is English in guillemets, so whatever still reads as plain English wasn't reached.</summary>
public sealed class LanguageSwitchTests
{
    static HashSet<string> AddTestLanguage()
    {
        var english = Texts.Language.Terms;
        var spoken = Assets.All<DialogueTreeProperties>().SelectMany(talk => talk.Nodes)
            .SelectMany(node => node switch
            {
                DialogueNodeSentenceProperties sentence => sentence.Wordings,
                DialogueNodePlayerChoicesProperties question => question.Choices.Select(choice => choice.Wording),
                _ => [],
            })
            .Select(wording => KeyValuePair.Create(wording.Term, wording.FallbackText));
        var all = english.Concat(spoken).ToList();
        Texts.Use([Texts.Language, new("eo", "Test") { Terms = all.ToDictionary(term => term.Key, term => $"«{term.Value}»") }]);
        return [.. all.Select(term => term.Value).Where(text => text.Count(char.IsLetter) > 2)];
    }

    static IEnumerable<string> StillEnglish(HashSet<string> english) => Scenes.FindAll<Label>()
        .Where(label => label.IsActiveAndEnabled && english.Contains(label.Text))
        // Keys are called what is printed on them.
        .Where(label => label.Transform.Parent!.SceneObject.Name is not ("Key" or "Keyboard"))
        .Select(label => $"{ReadableScreen.PathOf(label)}: {label.Text}");

    /// <summary>Everything is seen in English first, so that whatever keeps its old text shows.</summary>
    static void AssertTranslated(Town town, HashSet<string> english, Action<ScreenTour> walk)
    {
        Texts.TrySetLanguage("en");
        walk(new(town.Game, _ => { }));
        Texts.TrySetLanguage("eo");
        HashSet<string> faults = [];
        walk(new(town.Game, _ => faults.UnionWith(StillEnglish(english))));
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Fact]
    public void Switching_reaches_the_town_the_chart_and_every_window_that_was_seen_before()
    {
        using var town = Town.Start(needs: true, weather: true, stock: "water 3");
        town.BuildOneOfEverything();
        AssertTranslated(town, AddTestLanguage(), tour => tour.ThroughTheTown());
    }

    [Fact]
    public void Switching_reaches_the_main_menu()
    {
        using var town = Town.Start();
        town.LeaveToMainMenu();
        AssertTranslated(town, AddTestLanguage(), tour => tour.ThroughTheMainMenu());
    }

    [Fact]
    public void Switching_reaches_a_question_that_is_being_asked()
    {
        using var town = Town.Start();
        AddTestLanguage();
        town.Talk("d_heavy");
        town.Run(3);
        Texts.TrySetLanguage("eo");
        Assert.Equal(["«We're heavy. Shall we do something about it?»", "«Let's.»", "«Not today.»"],
            town.Box.Choices.Select(choice => choice.Text).Prepend(town.Box.Text));
    }
}
