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
        .Where(label => label.Transform.Parent!.SceneObject.Name != "Key")
        .Select(label => $"{ReadableScreen.PathOf(label)}: {label.Text}");

    [Fact]
    public void Switching_reaches_the_town_and_every_window_that_was_seen_before()
    {
        using var town = Town.Start(needs: true, weather: true, world: "story_world", stock: "water 3, planks 4");
        var (english, ui) = (AddTestLanguage(), GameManager.UIManager!);
        PanelID[] leadAway = [PanelID.GameEnd, PanelID.GameOver, PanelID.DialoguePanel];
        List<Action> screens =
        [
            .. ui.AllPanels.Select(panel => panel.ID).Except(leadAway).Where(id => ui.CanDisplayPanel(id))
                .Select(id => (Action)(() => ui.DisplayPanel(id))),
            () => Selector.Select(town.Drifters[0].SelectionLink),
            () => Selector.Select(town.Heart.SceneObject, ObjectType.Buildable, playSelectionSound: false),
        ];
        HashSet<string> faults = [];
        foreach (var show in screens)
        {
            Texts.TrySetLanguage("en");
            Look(show);
            Texts.TrySetLanguage("eo");
            faults.UnionWith(Look(show));
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        List<string> Look(Action show)
        {
            show();
            town.Run(0.5f);
            var found = StillEnglish(english).ToList();
            Selector.DeselectAll();
            ui.CloseAllPanels();
            town.Run(0.5f);
            return found;
        }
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
