/*
 * Works through the controls of one panel section per theory case. The test opens the section,
 * selects a drifter and takes that section's list of uses in order, checking that each condition
 * is false before its control is used and true soon after. The lists are scripts, not sets: many
 * entries need the state that earlier ones leave behind, so moving one can break those after it.
 * At the end every control that was found at the start must have been tried, so a new control in a
 * covered section needs an entry here.
 */
using WrackleGame;
using static WrackleGame.DrifterAttributes;

namespace Wrackle.Tests;

/// <summary>Every control of the developer panel, but for the items' and the weather's, which have tests of their own.</summary>
public sealed class DevControlTests : IDisposable
{
    /// <summary>What is asked must be false before the control is used, and true soon after.</summary>
    sealed record Use(string Control, Func<bool> Holds, object? Value = null, Action? Before = null);

    /// <summary>
    /// The test framework makes a new instance for each case, so each section gets a town of its
    /// own. Two drifters are needed: one is selected, and the other shows what Override and
    /// RestoreAll do to those who aren't.
    /// </summary>
    readonly Town _town = Town.Start(drifters: 2, world: "story_world", needs: true, researched: false);
    /// <summary>
    /// Set by the test itself, because the section is its parameter. The conditions read this field
    /// only when they are called, by which time it is filled.
    /// </summary>
    DevPanel _panel = null!;

    /// <summary>
    /// Keeps the agent it found first instead of asking for the first in the list each time, so the
    /// Kill entry still looks at the drifter that was killed.
    /// </summary>
    Agent Drifter => field = field.OrNull() ?? _town.Drifters[0];
    /// <summary>
    /// Looked up anew at each read, like the two below, so nothing is carried over from the town of
    /// another case.
    /// </summary>
    static RunSettings Rules => GameManager.Instance!.RunSettings;
    static RecordingCameraController Recorder => Scenes.FindFirst<RecordingCameraController>()!;
    static QuestProperties Quest => Assets.Get<QuestProperties>("legwork");

    public void Dispose() => _town.Dispose();

    [Theory]
    [InlineData("General")]
    [InlineData("Building")]
    [InlineData("Drifters")]
    [InlineData("Energy")]
    [InlineData("Story")]
    [InlineData("Scouting")]
    [InlineData("Difficulty")]
    [InlineData("Paths")]
    [InlineData("Camera")]
    public void Each_control_does_what_it_says(string section)
    {
        _panel = new(_town, section);
        // The entries under One change the selected drifter and Orbit circles it, while their
        // conditions read Drifter, so both must be the same one.
        Selector.Select(Drifter.GetInChildren<SelectionLink>()!);
        // Taken once, before any use. A control that a later use creates is not in this list and
        // so isn't demanded at the end.
        var untried = _panel.Content.GetAllInChildren<Selectable>();
        foreach (var use in UsesOf(section))
        {
            // Before runs first because it may set up what the control is to undo, such as a
            // disease for Cure, or note a starting amount. The step lets the game take that in
            // before the condition is checked.
            use.Before?.Invoke();
            _town.Game.Step();
            Assert.False(use.Holds(), $"{use.Control} has nothing to change");
            _panel.Use(use.Control, use.Value);
            // DevPanel.Use has already made one step; this allows up to ten more and stops at the
            // first success. Conditions built on Change act on the game each time they are asked,
            // so keep the number of calls in mind when changing this loop.
            for (var i = 0; i < 10 && !use.Holds(); i++) _town.Game.Step();
            Assert.True(use.Holds(), $"{use.Control} didn't do it");
            // Rows made from one template need only one try.
            var row = use.Control.Split('/').FirstOrDefault(name => name is "Attributes" or "People" or "Presets");
            // "One/Attributes/Fishing/Field" gives the row name "Attributes", which strikes off
            // all controls with that word in their path. "Time/Hour" gives null, and only that one
            // control is struck off.
            untried.RemoveAll(control => control == _panel[use.Control] || (row is not null && PathOf(control).Contains(row)));
        }
        // Input fields that can't be typed into are exempt. The others are turned into paths so
        // that a failure names the controls nobody tried.
        Assert.Empty(untried.FindAll(control => control is not InputField { IsReadOnly: true }).ConvertAll(PathOf));
    }

    static string PathOf(Selectable control) => ReadableScreen.PathOf(control);

    /// <summary>
    /// The factor is compared exactly. In the list 1 comes after 16, because at normal speed it
    /// would have nothing to change.
    /// </summary>
    static Use Speed(int factor) => new($"Speed/{factor}", () => Clock.TimeScale == factor);

    /// <summary>
    /// Gives the script of a section; Camera falls to the last arm. The conditions run later, but
    /// Flipped reads its rule while the list is built. Some orders that matter: Remove stands
    /// twice, first to take up the cursor and then to drop it; a quest is chosen, started, then
    /// skipped; Forest and City are unticked before the Add buttons, which must then find a Rural
    /// place, and Rural itself is unticked only after them.
    /// </summary>
    Use[] UsesOf(string section) => section switch
    {
        "General" =>
        [
            Speed(2), Speed(3), Speed(4), Speed(8), Speed(16), Speed(1),
            new("Time/Hour", () => _town.Today.NormalizedDayProgress is >= 0.5f and < 0.51f, 0.5f),
            new("Time/Next", () => _town.DayNumber == 2 && ((Slider)_panel["Time/Hour"]).Value < 0.1f),
            new("Water", () => Change(() => Waves.Time) == 0),
            new("Autosave", () => GeneralDevTools.DisableAutosave),
            new("Shelves", () => GeneralDevTools.ResourceVisualsDisabled),
        ],
        "Building" =>
        [
            new("Spawn", () => BuildingDevTools.AutoSpawnResources),
            new("Build", () => BuildingDevTools.InstantBuild),
            new("Unlock", () => BuildingDevTools.InstantUnlock),
            new("Buildings", () => BuildableSettings.Current.Buildables.All(building => building.IsUnlocked())),
            new("Decorations", () => BuildableSettings.Current.Decorations.All(decoration => decoration.IsUnlocked())),
            new("Remove", () => GameManager.CursorManager!.Properties is RemoveDecorationCursorProperties),
            new("Remove", () => GameManager.CursorManager!.Properties is null),
        ],
        "Drifters" => DrifterUses(),
        "Energy" =>
        [
            Energy("Drain", -1000), Energy("Less", -100), Energy("More", 100), Energy("Fill", 1000),
            new("Free", () => Change(() => _town.Energy, () => _town.Community.Engine!.ConsumeEnergy(50)) == 0),
            new("Speed/Slider", () => _town.Chart.MovementSpeed >= 400, 10),
        ],
        "Story" =>
        [
            new("Quest", () => ((Dropdown)_panel["Quest"]).Caption!.Text == Quest.Name, Quest.Name),
            new("Do/Start", () => StoryManager.IsQuestActive(Quest)),
            new("Do/Skip", () => Town.FindQuest("legwork")!.IsCompleted, Before: () => _town.Hear()),
        ],
        "Scouting" =>
        [
            Typed("Desired/Field", "2500"), Typed("Minimum/Field", "2000"),
            Unticked("Regions/Forest"), Unticked("Regions/City"),
            Ahead("Add/Drifter", place => place.Behaviour().ReturnHasLandmarkActionReference<LandmarkActionRescue>()),
            Ahead("Add/Gull", place => place.ScoutingId.HasFlag(WorldMapScoutingId.Seagull)),
            Ahead("Add/Wreck", place => place.Name == Assets.Get<LandmarkBehaviour>("ship_wreck").Name),
            Unticked("Regions/Rural"),
            new("Scout", () => WorldManager.TryReturnCurrentRegion(out var region)
                && region.Neighbors.All(next => next.Flags.HasFlag(WorldRegionFlags.Scouted))),
        ],
        "Difficulty" =>
        [
            new("Diet/List", () => Rules.DietVitalMode == DietVitalMode.OncePerDay, "OncePerDay"),
            new("Recipes/List", () => Rules.ProducerBalancing == ProducerBalancing.Calories, "Calories"),
            Flipped("Hunger", () => Rules.HungerResetOnConsume), Flipped("Thirst", () => Rules.ThirstResetOnConsume),
        ],
        "Paths" =>
        [
            new("Search/Step", () => Pathfinder.IsDebugging, Before: PickWay),
            new("Search/Stop", () => !Pathfinder.IsDebugging),
            new("Start", () => Drifter.Navigator.Target is Obstacle { Position.Z: > 20 }
                && Scenes.FindAll<PathingDevToolsNode>().Count > 1),
            new("Sight", () => Scenes.FindFirst<PathDisplay>()!.Get<DebugShapes>()!.Lines.Any()),
        ],
        _ => CameraUses(),
    };

    /// <summary>
    /// More comes before Less because each Less undoes it. Typing "-5" must end as 0 and "99" as
    /// 10, which shows the limits of those fields, and Override then hands that 10 to the second
    /// drifter. The pollution slider is given 6.7 but must land near 6. Popups is switched on
    /// before Experience, which looks for one. Add/Drifter counts exactly three, so it precedes the
    /// entry that brings in a named person, and Kill comes last since the others need this drifter.
    /// </summary>
    Use[] DrifterUses() =>
    [
        new("One/Thirst/More", () => Drifter.Vitals.Thirst.Amount == 1),
        new("One/Thirst/Less", () => Drifter.Vitals.Thirst.Amount == 0),
        new("One/Hunger/More", () => Drifter.Vitals.Hunger.Amount == 1),
        new("One/Hunger/Less", () => Drifter.Vitals.Hunger.Amount == 0),
        new("One/Thirst/Field", () => Drifter.Vitals.Thirst.Requirement == 7, "7"),
        new("One/Hunger/Field", () => (Drifter.Vitals.Hunger.Requirement, TextOf("One/Hunger/Field")) == (0, "0"), "-5"),
        new("One/Morale/More", () => DebugMood == 1),
        new("One/Morale/Less", () => DebugMood == 0),
        new("One/Pollution/Slider", () => MathF.Abs(Drifter.Vitals.Pollution.Level - 6) < 0.3f, 6.7f),
        new("One/Do/Restore", () => Drifter.Vitals.Pollution.Level == 0),
        new("One/Do/Cure", () => Drifter.Vitals.Pollution.CurrentDisease is null,
            Before: () => Drifter.Vitals.Pollution.AssignDisease()),
        new("One/Attributes/Fishing/Field", () => Drifter.Attributes.ReturnAttributeExpertise(AttributeType.Fishing) == 4, "4"),
        new("Popups", () => ((Toggle)_panel["Popups"]).IsOn),
        new("One/Experience", () => Drifter.Attributes.Level + Drifter.Attributes.Experience > 0
            && Scenes.FindAll<TextPopup>().Count > 0),
        new("Athletics/Slider", () => (AgentDevTools.AthleticsModifier, TextOf("Athletics/Field")) == (5, "5"), 5),
        new("Athletics/Field", () => AgentDevTools.AthleticsModifier == 10, "99"),
        new("Override", () => _town.Drifters[1].Attributes.ReturnAttributeModifier(AttributeType.Athletics) == 10),
        new("RestoreAll", () => _town.Drifters[1].Vitals.Pollution.Level < 1,
            Before: () => _town.Drifters[1].Vitals.Pollution.Set(5)),
        new("Add/Drifter", () => _town.Drifters.Count == 3),
        new("Add/Gull", () => _town.Community.Birds.Count == 1),
        new("People/Otto Finch", () => _town.Drifters.Exists(one => one.Descriptor.Name == "Otto Finch")
            && !_panel["People/Otto Finch"].Interactable),
        new("One/Do/Kill", () => !Drifter.IsAlive),
    ];

    /// <summary>
    /// The first Film hands the screen to the recording camera and the last gives it back.
    /// Interface and Orbit switch the interface off, so the next entry that clicks taps Grave
    /// beforehand; the orbit's sliders are set directly and need no click. View must come before
    /// Overwrite, which expects the 77 in the saved camera.
    /// </summary>
    Use[] CameraUses() =>
    [
        new("Film", () => Camera.Main == Recorder.Camera && CameraDevTools.CinematicCameraIsActive),
        new("Interface", () => !GameManager.UIManager!.IsUIEnabled),
        new("OwnUp", () => Recorder.UseLocalUpAxis, Before: () => _town.Game.Tap(Key.Grave)),
        new("Presets/film_above", () => Recorder.Transform.Position.Y > 100),
        new("View/Slider", () => Recorder.Camera.FieldOfView == 77, 77),
        new("Overwrite", () => Recorder.GetCurrentSavedCamera().FOV == 77),
        new("Speed/Slider", () => Recorder.MoveSpeed == 9, 9),
        new("Turning/Slider", () => Recorder.RotationSpeed == 9, 9),
        new("Orbit", () => Recorder.TurnaroundGameObject == Drifter.SceneObject && !GameManager.UIManager!.IsUIEnabled),
        new("OrbitSpeed/Slider", () => Recorder.TurnaroundSpeed == 0, 0),
        new("Angle/Slider", () => OrbitHeight == 25, 30),
        new("Radius/Slider", () => OrbitHeight == 50, 100),
        new("Height/Slider", () => OrbitHeight == 53, 3),
        new("Film", () => Camera.Main == CameraController.Instance!.Camera && !Recorder.TurnaroundGameObject.Exists(),
            Before: () => _town.Game.Tap(Key.Grave)),
        new("Lock", () => CameraDevTools.DebugCinematicLock),
    ];

    /// <summary>
    /// Height of the camera above the drifter, rounded so that it can be compared exactly. At 30
    /// degrees and radius 100 it is 100 × 0.5 = 50, and a height of 3 makes it 53. The 25 expected
    /// earlier fits a radius of 50.
    /// </summary>
    float OrbitHeight => MathF.Round(Recorder.Transform.Position.Y - Drifter.Transform.Position.Y);

    /// <summary>
    /// Single throws unless there is exactly one such effect, so it has to exist even before the
    /// first click on More.
    /// </summary>
    int DebugMood => Drifter.Morale.MoraleEffects.OfType<DebugMoraleEffect>().Single().ReturnModifier();

    string TextOf(string field) => ((InputField)_panel[field]).Text;

    /// <summary>
    /// Proves only that the text stays after Enter. What the distances do is seen in the Ahead
    /// entries, which want a place at least 2000 further along X.
    /// </summary>
    Use Typed(string field, string text) => new(field, () => TextOf(field) == text, text);

    /// <summary>
    /// A click flips the toggle, so it must be ticked beforehand or the first check fails.
    /// </summary>
    Use Unticked(string toggle) => new(toggle, () => !((Toggle)_panel[toggle]).IsOn);

    /// <summary>
    /// Compares with the value at the time the list is built, so it works whichever way the rule
    /// starts out.
    /// </summary>
    static Use Flipped(string toggle, Func<bool> rule)
    {
        var before = rule();
        return new(toggle, () => rule() != before);
    }

    /// <summary>
    /// Both lambdas share the variable: Before notes the store just ahead of the click, and the
    /// condition compares with it. With 1200 in store, Less must leave about 1100; before the click
    /// the difference is off by 100, so the condition is false as required. The margin of 5 allows
    /// for what the game itself uses meanwhile.
    /// </summary>
    Use Energy(string button, float amount)
    {
        var before = 0f;
        return new($"Amounts/{button}", () => MathF.Abs(_town.Energy - before - amount) < 5, Before: () => before = _town.Energy);
    }

    /// <summary>As far as the fields say, in the one kind of region that is left ticked, and on the compass.</summary>
    Use Ahead(string button, Predicate<LandmarkSpawner> isRightKind) => new(button, () => _town.Landmarks.Exists(place =>
        place is { BearingFeatures: BearingFeatures.Compass | BearingFeatures.Marker, RegionType: WorldRegionType.Rural }
        && place.WorldPosition.X >= _town.Position.X + 2000 && isRightKind(place)));

    /// <summary>
    /// Returns the new value less the old one, after one game step or after the given act, which
    /// runs without a step. Every call has this effect: asking about Free before its click really
    /// spends 50 and gives -50, and afterwards it must give 0.
    /// </summary>
    float Change(Func<float> read, Action? act = null)
    {
        var before = read();
        if (act is null) _town.Game.Step();
        else act();
        return read() - before;
    }

    /// <summary>
    /// The search needs a navigator and a target before Step can do anything. The store stands 30
    /// away so that the later Start entry can tell it by a Z above 20.
    /// </summary>
    void PickWay()
    {
        var tools = DevPanel.Window.GetInChildren<PathingDevTools>()!;
        tools.SetNavigator(Drifter.Navigator);
        tools.SetTarget(_town.Place("general_store", at: (0, 30), finished: true).Get<Obstacle>()!);
    }
}
