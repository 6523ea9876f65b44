using System.Globalization;
using WrackleGame;

namespace Wrackle.Tests;

sealed partial class Books
{
    /// <summary>"Set sail" is lit: the town isn't there yet, and has the energy that the card names.</summary>
    [Look]
    public static IEnumerable<string> CourseCanBeSailed()
    {
        if (UIManager.State != UIState.Map || WorldMapManager.WorldMap is not { } chart) yield break;
        var canvas = GameManager.UIManager!.WorldMapCanvas!.SceneObject;
        var setSail = canvas.Find("SetSail")!.Get<MovementEventButton>()!;
        if (!setSail.IsActiveAndEnabled || !setSail.Interactable) yield break;
        if (chart.Goal is not { } goal || chart.Townheart.Position.IsInRangeXZ(goal.End, 5))
            yield return "\"Set sail\" is lit, and leads nowhere";
        var cost = float.Parse(canvas.Find("Course/Energy/Amount")!.Get<Label>()!.PlainText, CultureInfo.InvariantCulture);
        var energy = Community.Engine!.EnergyGrid!.ReturnStorageEnergy();
        if (cost > energy + 1) yield return "\"Set sail\" is lit, and the energy isn't there";
    }

    /// <summary>The card of a planned course waits for "whoever is talking": somebody is.</summary>
    [Look]
    public static IEnumerable<string> CourseWaitsForSomebodyWhoTalks()
    {
        if (UIManager.State != UIState.Map || DialoguePanel.Instance is not { IsShown: false }) yield break;
        var refusal = GameManager.UIManager!.WorldMapCanvas!.SceneObject.Find("Course/Refusal")!.Get<Label>()!;
        if (refusal.IsActiveAndEnabled && refusal.Text == new TermRef("Chart_HeldUp").Text)
            yield return "A course waits for whoever is talking, and nobody talks";
    }
}
