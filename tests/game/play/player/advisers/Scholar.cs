using WrackleGame;
using Skill = WrackleGame.DrifterAttributes.AttributeType;

namespace Wrackle.Tests;

/// <summary>Chooses what is researched, and what the drifters get better at.</summary>
sealed class Scholar(Plan plan) : Adviser
{
    const int BooksAhead = 12;

    static readonly Skill[] Useful = [Skill.Salvaging, Skill.Athletics, Skill.Recycling, Skill.Construction, Skill.Cooking];

    /// <summary>The next invention costs points, which the town earns by its work, whatever comes of that.</summary>
    public static bool IsShortOfPoints => Town.Research is { CurrentResearch: not null, HasPoints: false };

    /// <summary>What is being researched, for the log.</summary>
    public static string Describe() => Town.Research is { CurrentResearch: { } invention } research
        ? $"{((Asset)invention.TechTreeNode).Name} {invention.Progress} of {invention.Cost}, {research.ResearchPoints} points"
        : "nothing";

    /// <summary>While nothing is left to build, and an invention waits for points, whoever would idle goes to school.</summary>
    public static void WriteDown(ShoppingList list)
    {
        if (IsShortOfPoints && Has("school")) list.Add("book", BooksAhead);
    }

    public void Learn()
    {
        var research = Town.Research;
        if (research.HasBuiltResearchStation() && plan.Research.Find(node => node.IsResearchable()) is { } next)
            research.StartResearch(next);
        foreach (var drifter in Town.Agents)
            if (drifter.Attributes.SpendablePoints > 0) drifter.Attributes.TryLevelAttribute(ChooseSkill(drifter));
    }

    // What the tech tree asks for comes first, and is left to whoever is nearest to it.
    Skill ChooseSkill(Agent drifter)
    {
        foreach (var need in plan.Research.SelectMany(node => node.Requirements).OfType<AssignmentRequirement>())
        {
            if (need.IsMet() || !drifter.Attributes.TryReturnAttribute(need.Assignment, out var skill)) continue;
            if (drifter == Town.Agents.MaxBy(other => other.Attributes.ReturnTotalAttributePoints(skill.Type))) return skill.Type;
        }
        return Useful.MinBy(drifter.Attributes.ReturnAttributeExpertise);
    }
}
