using System.Text.RegularExpressions;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Nobody is told to click who has no mouse.</summary>
public sealed class DeviceWordsTests
{
    /// <summary>Texts for developers, and the names of keys and buttons; the rest are for other hands by their names.</summary>
    const string NotForEverybody = "^(Dev|Show|Input|Remap|Intro|Settings|Ring|Touch)_|_(Keys|Pad|Touch|Gamepad)$";

    [Theory]
    [InlineData(false, @"\bclick|\bmouse\b|\btap (a|on|the|it)\b|\bdrag (a|the)\b|under Controls\)|\[[A-Z0-9]")]
    [InlineData(true, @"\bclick|\bmouse\b|crosshair|the (left )?stick\b|under Controls\)|<sprite name|\[[A-Z0-9]")]
    public void Texts_and_talks_name_only_what_the_player_holds(bool isTouch, string foreignWords)
    {
        using var town = Town.Start();
        if (isTouch) new Fingers(town.Game).Tap(Screen.Size with { Y = 1 } / 2);
        else town.Game.TakeGamepad();

        var texts = Texts.Language.Terms.Keys.Where(term => !Regex.IsMatch(term, NotForEverybody))
            .Select(term => (Name: term, Text: Texts.Get(term)));
        var sentences = Assets.All<DialogueTreeProperties>().SelectMany(talk => talk.Nodes)
            .OfType<DialogueNodeSentenceProperties>()
            .Select(node => (node.Name, node.Text));
        var faults = texts.Concat(sentences).Where(said => Regex.IsMatch(said.Text, foreignWords, RegexOptions.IgnoreCase));
        Assert.Empty(faults.Select(said => $"{said.Name}: {said.Text}"));
    }
}
