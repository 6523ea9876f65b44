/*
 * Plays the story's quests as a player would, for tests that walk through them. StepsOf gives a
 * quest's deeds in the order in which they must be done, and the caller runs them one by one, with
 * time, saves and checks of its own in between. Deeds that take time wait in Until, which hears
 * out the talks through Hear, so that no line holds up the game. Depending on the constructor's
 * flags, Hear clicks talks away, loads the game at each new line, or answers slowly. Since any
 * wait may therefore replace the loaded game, quests and places are looked up again when needed.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>
/// What a player does for each lesson and main quest, step by step. Buildings and research are handed to the town; swimming,
/// cooking, sailing and rescuing really happen.
/// </summary>
/// <param name="loads">The game is saved and loaded at every line that is heard.</param>
/// <param name="isSlow">Lines are left standing for as long as the game goes on without a click.</param>
sealed class StoryWalk(Town town, bool loads = false, bool isSlow = false)
{
    /// <summary>Seconds for which a slow player looks at a line that holds him up.</summary>
    const float LongLook = 8;

    /// <summary>
    /// Walked from first to last in one game, so the order must be the one in which the lessons
    /// follow each other.
    /// </summary>
    public static readonly string[] Lessons =
    [
        "finders_keepers", "somewhere_to_stand", "something_to_drink", "bed_and_board", "all_of_it_moves", "somebody_waving",
        "a_good_view", "bright_ideas",
    ];

    /// <summary>
    /// The order matters: a test that starts at one quest completes all those before it.
    /// "the_occupier" must stay last, because StepsOf has no case for it; callers cut it off and
    /// finish it with Arrive.
    /// </summary>
    public static readonly string[] MainQuests =
        ["fit_to_carry", "ask_a_local", "first_signal", "launch", "special_delivery", "weather_permitting", "the_occupier"];

    /// <summary>Once a line, since some talks begin anew after a load.</summary>
    readonly HashSet<string> _loadedAt = [];

    static World World => GameManager.WorldManager!.World!;

    /// <summary>
    /// The steps are delegates, so a building or place is looked up only when its step runs, after
    /// earlier steps have made it. Tests take steps by number, such as the first three of
    /// "ask_a_local" or the first four of "launch", so adding, merging or moving a step changes
    /// what they test. An unknown id throws.
    /// </summary>
    public Action[] StepsOf(string quest) => quest switch
    {
        "finders_keepers" => [() => Buoy("driftwood"), () => Await("(2/5)"), () => AwaitEnd(quest)],
        "somewhere_to_stand" => [() => town.Walkway(town.Heart, (0, -3), (0, -9), finished: true)],
        "something_to_drink" =>
        [
            () => Build("salt_boiler"),
            () => Selector.Select(town.Buildings("salt_boiler")[0].SceneObject, ObjectType.Buildable, false),
            () => Order("salt_boiler", "water", 4, "driftwood 4"), () => AwaitEnd(quest),
        ],
        "bed_and_board" =>
        [
            () => Build("kitchen"), () => Build("shelter"), () => Buoy("mussels"), () => Await("x Fish out"),
            () => Order("kitchen", "mussel_pot", 3, "driftwood 3, mussels 6"), () => AwaitEnd(quest),
        ],
        "all_of_it_moves" => [() => OnChart(() => { }), () => OnChart(() => town.Steer(1, Key.Up))],
        "somebody_waving" =>
        [
            () => SailTo(Place(quest)), () => Rescue(quest), () => GameManager.UIManager!.DisplayPanel(PanelID.AssignmentPanel),
            () =>
            {
                // The duties that Otto took up by himself are not the player's doing.
                Assert.False(Town.FindQuest(quest)!.IsCompleted);
                // Relies on the rescued castaway being the last of the drifters, so this step has
                // to follow the rescue.
                town.Drifters[^1].Assignments[0].UpdatePriority(AssignmentPriority.None);
            },
        ],
        "a_good_view" => [() => SailTo(Lookout), () => town.Open(Lookout), Scout],
        "bright_ideas" =>
        [
            () => Build("workshop"), () => Order("workshop", "planks", 4, "driftwood 8"), () => Await("x Get planks"),
            () => Build("research_station"), () => Research("dew_catcher"),
        ],
        "fit_to_carry" =>
        [
            () => Build("salt_boiler", "kitchen"), () => Build("shelter"), () => Build("workshop", "research_station"),
            () => SailTo(Lookout), Scout, () => Research("mooring_point"), () => town.Boat(), () => Build("sail_loft"),
            () => Build("Sails"),
        ],
        "ask_a_local" =>
        [
            () => Build("tar_kiln", "forge"), () => Build("field"), () => Build("house"), () => SailTo(Place(quest)),
            () => Rescue(quest),
        ],
        "first_signal" =>
        [
            () => Build("machine_shop"), () => Find("circuits", 3), () => Research("radio_station"), () => Find("circuits", 3),
            () => Build("radio_station"),
        ],
        "launch" =>
        [
            () => Build("laboratory"), () => Research("rocket"), () => Build("rocket"), () => Fit("rocket_hull"),
            () => Fit("rocket_tanks"), () => Fit("rocket_guidance"), () => Launch(seconds: 1), () => Launch(seconds: 30),
        ],
        "special_delivery" => [() => SailTo(Place(quest)), () => Rescue(quest)],
        "weather_permitting" =>
            [() => Find("star_core", 1), () => Build("fusion_reactor"), () => Build("ozone_shield"), SwitchOn],
        _ => throw new ArgumentException(quest),
    };

    /// <summary>The church stands only in the lessons' waters.</summary>
    public LandmarkSpawner Lookout => World.GetNearestLandmarkOfType(Assets.Get<LandmarkBehaviour>("OldChurch_StartTile"))
        ?? World.GetAllScoutingLandmarks().MinBy(tower => Vector3.Distance(tower.WorldPosition, town.Position))!;

    /// <summary>
    /// The quest must be running. Reading the variable can be what puts the place into the world.
    /// </summary>
    public static LandmarkSpawner Place(string quest, int variable = 1) =>
        Town.FindQuest(quest)!.GetVariableValue<LandmarkSpawner>(variable)!;

    /// <summary>Listens to whatever is said on the way.</summary>
    public void Until(Func<bool> condition, string awaited)
    {
        // Counts rounds, which last up to a second each, or up to nine for a slow player. The
        // condition is tested before each round, so one that already holds costs no time and no
        // click.
        for (var seconds = 0; !condition(); seconds++)
        {
            Assert.True(seconds < 600, $"Never: {awaited}. The card says: {string.Join("; ", town.Card)}");
            // The line is left standing first and clicked only if the game hasn't gone on by
            // itself.
            if (isSlow && town.Game.RunUntil(condition, LongLook, Town.FrameTime)) return;
            Hear();
            town.Game.RunUntil(condition, 1, Town.FrameTime);
        }
    }

    /// <summary>The long way is skipped; the last metres are steered on the chart.</summary>
    public void SailTo(LandmarkSpawner place)
    {
        SkipTo(place);
        OnChart(() => town.Steer(1, Key.Up));
    }

    /// <summary>True when the town begins to fade into the ending.</summary>
    public bool Arrive()
    {
        // The destination is the second variable of this quest, unlike the places of the other
        // quests, which are the first.
        SkipTo(Place("the_occupier", variable: 2));
        town.Game.RunUntil(() => Talks.AreGoingOn, 120, Town.FrameTime);
        Hear();
        return GameManager.UIManager!.IsPanelOpen(PanelID.GameEnd);
    }

    public void Rescue(string quest)
    {
        var castaway = Place(quest).Action<LandmarkActionRescue>().Rescueables[0].Descriptor.ActorProfile;
        // A castaway already aboard needs no try. Each try looks the place up again, since hearing
        // the talk may have loaded the game, and gives the crew up to 300 seconds.
        for (var tries = 0; !town.Community.HasActor(castaway); tries++)
        {
            Assert.True(tries < 5, $"Nobody rescues {castaway}");
            // Selecting the raft starts the castaway's talk, whose first answer is "Come aboard."
            town.Open(Place(quest));
            Hear();
            town.Game.RunUntil(() => town.Community.HasActor(castaway), 300, Town.FrameTime);
        }
    }

    void Hear()
    {
        // A slow player clicks once and returns, so that Until can leave the next line standing as
        // well.
        if (isSlow)
        {
            Talks.Click();
            return;
        }
        // Stops at a talk that waits for a deed, because the caller's next step has to do that
        // deed.
        while (loads && Talks.AreGoingOn && !Talks.WaitForDeed)
        {
            // Read anew in every round, since both the click and the load can change the line.
            // Without a line there is no load, only a click.
            var line = DialoguePanel.Instance!.CurrentDialogue?.CurrentNode?.Properties.Name;
            if (line is not null && _loadedAt.Add(line)) town.SaveAndLoad();
            Talks.Click();
            town.Game.Step();
        }
        // Hears whatever the loop has left, and does all the hearing when the game isn't loaded on
        // the way.
        town.Hear();
    }

    void Await(string line) => Until(() => town.Card.Exists(shown => shown.Contains(line)), line);

    void AwaitEnd(string quest) => Until(() => Town.FindQuest(quest)!.IsCompleted, $"the end of {quest}");

    /// <summary>
    /// Kinds that the town already has are skipped, so quests can name the same building and a walk
    /// can start with some of them standing.
    /// </summary>
    public void Build(params string[] buildings)
    {
        foreach (var building in buildings.Where(each => town.Buildings(each).Count == 0))
        {
            Town.Definition(building).Unlock();
            // Alternately west and east of the heart, ever further out.
            var count = town.Community.Buildables.Count;
            // With 5 buildables the next one goes to x = -24, with 6 to x = 28. Each new building
            // raises the count and so moves the next spot outwards.
            town.Place(building, (count % 2 == 0 ? 4 + 4 * count : -4 - 4 * count, 0), finished: true);
        }
    }

    public void Buoy(string item)
    {
        // Takes the piece nearest to the origin among those that hold the item. The mark is
        // asserted, so a piece that can't be marked fails here and not later in a long wait.
        var piece = town.Debris.Where(each => each.Inventory.ReturnAllItems().Exists(one => one.Properties == Town.Kind(item)))
            .MinBy(each => each.Transform.Position.Length())!;
        Assert.True(town.Mark((piece.Transform.Position.X, piece.Transform.Position.Z)).Exists());
    }

    /// <summary>
    /// The ingredients must suffice for all batches, as in 4 batches of planks from "driftwood 8".
    /// The producer has to stand already; the store for the ingredients is built if there is none.
    /// </summary>
    public void Order(string building, string item, int batches, string ingredients)
    {
        // Goes through a copy, because removing a marker may change the list.
        town.Community.Markers.ToList().ForEach(marker => marker.Remove());
        Build("general_store");
        town.Give(ingredients, town.Buildings("general_store")[0]);
        var producer = town.Buildings(building)[0].Get<Producer>()!;
        // The recipe is recognised by its first product, so an item that is only a later product
        // wouldn't be found.
        producer.SetSelectedRecipe(
            producer.Recipes.FindIndex(recipe => recipe.GetFirstProducedItemProperties() == Town.Kind(item)));
        for (var i = 0; i < batches; i++) producer.IncreaseSelectedRecipeAmountToProduce();
    }

    public void Research(string building)
    {
        // Takes the first node that unlocks the building and finishes it at once, so no drifter
        // has to work on it. A building that no node unlocks throws.
        var research = town.Community.Research;
        research.StartResearch(
            GameSettings.Instance!.TechTree.Nodes.First(node => node.Unlockables.Contains(Town.Definition(building))));
        research.FinishResearch();
    }

    static void Find(string item, int count)
    {
        // Only reports items as produced, one event for each, and puts nothing into a store. That
        // moves objectives which count such events, but later building can't draw on it.
        for (var i = 0; i < count; i++) ItemEvent.Dispatch(GameEventType.ProducerItemProduced, new Item(Town.Kind(item)));
    }

    /// <summary>
    /// Switches the module on without material or work. The rocket must stand before this.
    /// </summary>
    void Fit(string module) =>
        town.Buildings("rocket")[0].Get<ModuleManager>()!.ActivateModule(Assets.Get<ModuleProperties>(module));

    /// <summary>
    /// Called for 1 second and then for 30, so that a walk with loads also saves shortly after the
    /// first launch. Running out of time isn't an error here; the walk itself asserts that the
    /// quest is completed.
    /// </summary>
    void Launch(float seconds)
    {
        GameEvent.Dispatch(GameEventType.LaunchSpaceship);
        town.Game.RunUntil(() => Town.FindQuest("launch")!.IsCompleted, seconds, Town.FrameTime);
    }

    void SwitchOn()
    {
        var dome = town.Buildings("ozone_shield")[0];
        // The dome is connected to the reactor before it is triggered.
        Town.Cable(town.Buildings("fusion_reactor")[0], dome);
        dome.Get<OzoneShield>()!.Trigger();
        AwaitEnd("weather_permitting");
    }

    public void Scout()
    {
        // A function and not a variable, because Until may load the game and the action must then
        // be fetched from the new landmark.
        LandmarkActionRevealMap View() => Lookout.Action<LandmarkActionRevealMap>();
        if (View().IsCompleted) return;
        // The action is ticked only when it isn't under way already.
        if (View().State != ILandmarkActionStates.Active) town.Tick(Lookout, View());
        Until(() => View().IsCompleted, "the view from the tower");
    }

    /// <summary>
    /// From 1300 away, two hops of 400 leave 500, where the hops end. The shift then covers 410 and
    /// brings the town 90 west of the place, on the same Z. If the town has already passed the
    /// place, there are no hops and the shift goes back.
    /// </summary>
    void SkipTo(LandmarkSpawner place)
    {
        while (place.WorldPosition.X - town.Position.X > 500) town.SailEast(400);
        var way = place.WorldPosition - new Vector3(90, 0, 0) - town.Position;
        town.Shift(way.X, way.Z);
    }

    /// <summary>
    /// Talks are settled first so that none is in the way of the chart, and heard again once it is
    /// open, since opening it may begin one. Settle closes the chart afterwards.
    /// </summary>
    public void OnChart(Action deed)
    {
        Settle();
        town.OpenChart();
        Hear();
        deed();
        Settle();
    }

    /// <summary>Hears everybody out and returns to the town; a talk may have opened the chart.</summary>
    public void Settle()
    {
        // A talk that waits for a deed may remain open; a chart may not, which is why only the
        // chart is asserted below. Thirty rounds keep endless talk from hanging the test.
        for (var i = 0; i < 30 && (town.Chart.IsOpen || (Talks.AreGoingOn && !Talks.WaitForDeed)); i++)
        {
            Hear();
            if (town.Chart.IsOpen) town.Game.Tap(Key.M);
            town.Run(1);
        }
        Assert.False(town.Chart.IsOpen);
    }
}
