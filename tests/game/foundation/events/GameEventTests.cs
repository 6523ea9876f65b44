/*
 * Checks how events reach their listeners on the game channel and the session channel. Listeners
 * write what they hear to a list, and Take joins it into one string and empties it, so an
 * assertion covers what was heard since the last Take, and in which order. The cases cover
 * listeners that come, go, fail or dispatch again in the middle of a dispatch, and event objects
 * that are shared between dispatches.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class GameEventTests : HeadlessTest
{
    readonly List<string> _heard = [];

    string Take()
    {
        var heard = string.Join(" ", _heard);
        _heard.Clear();
        return heard;
    }

    void First(GameEvent? _) => _heard.Add("first");

    void Second(GameEvent? _) => _heard.Add("second");

    [Fact]
    public void A_dispatch_calls_whoever_listened_when_it_began()
    {
        void Changing(GameEvent? _)
        {
            _heard.Add("changing");
            // One call takes out both registrations of First, which is why the second dispatch
            // below is heard by Second alone.
            GameEventDispatcher.RemoveListener(GameEventType.DayStarted, First);
            GameEventDispatcher.AddListener(GameEventType.DayStarted, Second);
        }
        GameEventDispatcher.AddListener(GameEventType.DayStarted, Changing);
        GameEventDispatcher.AddListener(GameEventType.DayStarted, First);
        GameEventDispatcher.AddListener(GameEventType.DayStarted, First);

        GameEventDispatcher.Dispatch(GameEventType.DayStarted);
        // The changes made by the first listener don't touch the running dispatch: First is still
        // called twice, and Second has to wait for the next one.
        Assert.Equal("changing first first", Take());
        GameEventDispatcher.RemoveListener(GameEventType.DayStarted, Changing);
        GameEventDispatcher.Dispatch(GameEventType.DayStarted);
        Assert.Equal("second", Take());

        GameEventDispatcher.RemoveAllGameEventListeners();
        GameEventDispatcher.Dispatch(GameEventType.DayStarted);
        Assert.Equal("", Take());
        // Emptying the bus leaves it usable, so listeners can be added again straight away.
        GameEventDispatcher.AddListener(GameEventType.DayStarted, First);
        GameEventDispatcher.Dispatch(GameEventType.DayStarted);
        Assert.Equal("first", Take());
    }

    [Fact]
    public void A_failing_listener_is_logged_and_the_others_still_hear()
    {
        var plank = new InvalidOperationException("broken plank");
        GameEventDispatcher.AddListener(GameEventType.GameStart, _ => throw plank);
        GameEventDispatcher.AddListener(GameEventType.GameStart, First);

        GameEventDispatcher.Dispatch(GameEventType.GameStart);
        GameEvent.Dispatch(GameEventType.GameStart);

        Assert.Equal("first first", Take());
        // Both ways of dispatching log the failure under the event's name, with the thrown
        // exception wrapped as the inner one. The misspelt word is part of the logged text and
        // must match it.
        Assert.All(TakeLog(), entry => Assert.Equal(
            ("Exception caught while disptaching 'GameStart'", plank), (entry.Message, entry.Exception!.InnerException)));
    }

    [Fact]
    public void The_session_channel_has_listeners_of_its_own()
    {
        GameEventDispatcher.AddListener(SessionEventType.ReportBug, (type, sent) => _heard.Add($"{type} {sent?.EventType}"));
        GameEventDispatcher.RemoveAllGameEventListeners();
        GameEventDispatcher.Dispatch(SessionEventType.ReportBug);
        new SessionEvent(SessionEventType.ReportBug).Dispatch();
        new SessionEvent(SessionEventType.SessionEnd).Dispatch();
        // Clearing the game events left this listener in place. A dispatch by type alone passes
        // null, so the first entry is "ReportBug " with nothing after the space, and joining makes
        // that two spaces. SessionEnd has no listener here and adds nothing.
        Assert.Equal("ReportBug  ReportBug ReportBug", Take());
    }

    [Fact]
    public void A_shared_event_is_used_again_but_never_while_it_is_on_its_way()
    {
        var seen = new List<StringEvent>();
        void Note(GameEvent? gameEvent)
        {
            var text = (StringEvent)gameEvent!;
            Assert.True(text.IsBeingDispatched);
            seen.Add(text);
            _heard.Add(text.Data);
        }
        void OpenNext(GameEvent? gameEvent)
        {
            // OpenNext is registered before Note, so the nested "salting" is heard in full before
            // Note gets "fishing".
            if (((StringEvent)gameEvent!).Data == "fishing")
                StringEvent.Dispatch(GameEventType.SurvivalGuidePageOpened, "salting");
        }
        GameEventDispatcher.AddListener(GameEventType.SurvivalGuidePageOpened, OpenNext);
        GameEventDispatcher.AddListener(GameEventType.SurvivalGuidePageOpened, Note);

        StringEvent.Dispatch(GameEventType.SurvivalGuidePageOpened, "fishing");
        StringEvent.Dispatch(GameEventType.SurvivalGuidePageOpened, "sailing");

        Assert.Equal("salting fishing sailing", Take());
        // The order seen is salting, fishing, sailing. "fishing" was still on its way when
        // "salting" was sent, so that one needed another object; by "sailing" the first object was
        // free again.
        Assert.Same(seen[1], seen[2]);
        Assert.NotSame(seen[0], seen[1]);
        Assert.False(seen[1].IsBeingDispatched);
    }

    [Fact]
    public void Event_numbers_are_unique_and_stay_as_content_stores_them()
    {
        var numbers = Enum.GetValues<GameEventType>();
        // GetValues returns an entry for each name, so two names with the same number make the
        // distinct count smaller.
        Assert.Equal(numbers.Length, numbers.Distinct().Count());
        Assert.Equal([2, 10, 22, 218, 551, 999, 1000, 2051, 4102, 9999], new[]
        {
            GameEventType.GameStart, GameEventType.LoadingCompleted, GameEventType.GameStartedLoading,
            GameEventType.BirdVitalsUpdated, GameEventType.RegionScouted, GameEventType.DayStarted, GameEventType.DayEnded,
            GameEventType.RadioMessageManagerReceiving, GameEventType.WeatherDeactivated,
            GameEventType.DevTools_UpdateResourceVisuals,
        }.Select(type => (int)type));
    }

    [Fact]
    public void An_event_raised_by_a_listener_leaves_the_outer_one_as_it_was()
    {
        const MapPath.State blocked = MapPath.State.DestinationBlocked;
        GameEventDispatcher.AddListener(GameEventType.MapPathStateUpdated, outer =>
        {
            // The nested event carries Ok, which doesn't match the pattern, so this listener
            // doesn't call itself without end.
            if (outer is MapEvent { State: blocked }) MapEvent.DispatchMapPathStateUpdated(MapPath.State.Ok);
        });
        GameEventDispatcher.AddListener(
            GameEventType.MapPathStateUpdated, heard => _heard.Add($"{((MapEvent)heard!).State}"));

        MapEvent.DispatchMapPathStateUpdated(blocked);
        // Had the nested dispatch overwritten the outer event, the second listener would read Ok
        // twice.
        Assert.Equal($"{MapPath.State.Ok} {blocked}", Take());
    }
}
