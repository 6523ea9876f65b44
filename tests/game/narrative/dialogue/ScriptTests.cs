/*
 * Tests the dialogue scripts from two sides. Some tests load a small faulty content text and
 * expect Content.LoadText to throw a ContentException whose fault messages name the mistake. The
 * others read the game's own dialogue trees through Assets and check rules that the loader isn't
 * asked about here: that named passages are asked for, how long talks and lines may be, and which
 * words they avoid. ReferencesIn serves the search for unasked passages by following authored
 * fields through reflection.
 */
using System.Collections;
using System.Reflection;
using System.Text.RegularExpressions;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class ScriptTests : GameTest
{
    [Theory]
    [InlineData("[{ Mate: Bye., end: true }, And another thing.]", "line 2 of 'main' can't be reached")]
    [InlineData("[Well?, { choose: { A: [{ end: true }] } }, Never.]", "line 4 of 'main' can't be reached")]
    [InlineData("[{ hide: true }, Never.]", "waits for nothing")]
    [InlineData("[{ Ida: Over. }]", "'Ida', a role that nobody in the cast has")]
    [InlineData("[{ Mate: Hello., mod: EntryAgree }]", "misspelt")]
    [InlineData("[]", "has no lines")]
    public void The_content_check_finds_a_faulty_script(string lines, string fault)
    {
        // Each row is pasted in as the only passage, main. Assert.Single demands exactly one
        // fault, so a new row must be wrong in just one way.
        var error = Assert.Throws<ContentException>(
            () => Content.LoadText($"DialogueTreeProperties faulty: {{ script: {{ main: {lines} }} }}"));
        Assert.Contains(fault, Assert.Single(error.Faults).Message);
    }

    [Fact]
    public void The_content_check_finds_a_passage_that_is_asked_for_and_missing()
    {
        // The passage names in the expected message, before and after, come from the game's own
        // d_tower, so renaming them there changes this test too.
        var error = Assert.Throws<ContentException>(() => Content.LoadText("""
            DialogueTreeProperties asking:
              script:
                main:
                  lines: [Hello.]
                  when:
                    - { kind: ANDObjective, dialogueTriggers: [{ dialogue: d_tower during }] }
            """));
        Assert.Contains(error.Faults, fault => fault.Message.Contains("no passage 'during'; it has before, after"));
    }

    [Fact]
    public void The_content_check_finds_a_role_that_the_quest_gives_to_nobody()
    {
        var error = Assert.Throws<ContentException>(() => Content.LoadText("""
            DialogueTreeProperties ward: { cast: { Doc: Doctor }, script: { QuestAccepted: [{ Doc: Next. }] } }
            QuestProperties ward: { dialogueTree: ward }
            """));
        Assert.Contains(error.Faults, fault => fault.Message.Contains("'Doc' speaks as Doctor, a role that nobody has"));
    }

    [Fact]
    public void Something_asks_for_every_passage_that_has_a_name_of_its_own()
    {
        // Collects the entry nodes that references lead to. Templates hold theirs in components,
        // so their roots are searched instead, inactive children included. TalkTour parts are left
        // out, so a passage that only they mention still counts as unasked.
        var asked = Assets.All<Asset>().Where(asset => asset is not Template).SelectMany(ReferencesIn)
            .Concat(Assets.All<Template>().SelectMany(template => template.Roots)
                .SelectMany(root => root.GetAllInChildren<Component>(includeInactive: true)).Where(part => part is not TalkTour)
                .SelectMany(ReferencesIn))
            .Select(reference => reference.TryGetReference(out var entry) ? entry : null).ToHashSet();
        // A passage with trigger conditions can start without being referred to, so only Reference
        // passages without any are held to this rule.
        Assert.Empty(
            from talk in Assets.All<DialogueTreeProperties>()
            from passage in talk.EntryBranches
            where passage is { Type: DialogueBranchType.Reference, HasTriggerConditions: false }
                && !asked.Contains(passage.EntryNode)
            select $"{talk} {passage.Name}");
    }

    static IEnumerable<DialogueBranchReference> ReferencesIn(object owner)
    {
        // Reflection doesn't return a base class's private fields from a derived type. The loop
        // therefore climbs through the base types, and DeclaredOnly keeps inherited fields from
        // turning up twice.
        const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        for (var type = owner.GetType(); type is not null; type = type.BaseType)
            foreach (var field in type.GetFields(Own).Where(field => field.IsDefined(typeof(AuthoredAttribute))))
                foreach (var value in field.GetValue(owner) is var held && held is IList list ? list : new[] { held })
                {
                    // The search goes down into plain authored values but stops at assets and
                    // IAlive objects, which would lead it out of this owner.
                    if (value is DialogueBranchReference reference) yield return reference;
                    else if (value is not (null or Asset or IAlive))
                        foreach (var inner in ReferencesIn(value)) yield return inner;
                }
    }

    [Fact]
    public void Only_the_opening_and_the_arrival_are_longer_than_six_lines_and_only_the_arrival_gives_the_mat_away()
    {
        var talks = Assets.All<DialogueTreeProperties>().ToList();
        // Counts the sentences on the longest way through a talk. A sentence followed by a
        // question whose answers lead to two sentences and to one gives 1 + max(2, 1) = 3. A
        // question needs at least one choice, since Max throws on none.
        static int Lines(DialogueNodeProperties? node) => node switch
        {
            null => 0,
            DialogueNodePlayerChoicesProperties question => question.Choices.Max(choice => Lines(choice.Branch)),
            _ => (node is DialogueNodeSentenceProperties ? 1 : 0) + node.Branches.Select(Lines).DefaultIfEmpty().Max(),
        };
        // The word boundaries let "mat" and "doormat" match but not "mate", which talks are likely
        // to contain.
        static bool SaysMat(DialogueNodeProperties node) =>
            node is DialogueNodeSentenceProperties sentence && Regex.IsMatch(sentence.Text, @"\b(door)?mat\b");

        Assert.Equal(["d_arrival", "d_opening"],
            talks.Where(talk => talk.EntryBranches.Any(passage => Lines(passage.EntryNode) > 6))
                .Select(talk => talk.Name).Order());
        Assert.Equal("d_arrival", Assert.Single(talks, talk => talk.Nodes.Any(SaysMat)).Name);
    }

    [Fact]
    public void Every_talk_keeps_to_short_lines_and_names_no_key()
    {
        var sentences = Assets.All<DialogueTreeProperties>().SelectMany(talk => talk.Nodes)
            .OfType<DialogueNodeSentenceProperties>();
        foreach (var (term, text) in sentences.SelectMany(sentence => sentence.Wordings))
        {
            Assert.True(text.Split(' ').Length <= 25, $"{term} is too long");
            // "Press {" passes because a placeholder follows, while "Press E" fails.
            Assert.DoesNotMatch(@"[Pp]ress [^{]", text);
        }
    }
}
