/*
 * Announces UI clicks to listeners of GameEventType.UIClick. Dispatch writes the type into one
 * shared event and sends it; listeners read CallType to tell clicks apart. Type.None is dropped.
 */
namespace WrackleGame;

/// <summary>A click that others may want to know of. One object is used for all: listeners must not keep it.</summary>
public sealed class UIEvent() : GameEvent(GameEventType.UIClick)
{
    /// <summary>Content and saves hold these numbers.</summary>
    public enum Type
    {
        /// <summary>
        /// The value of an authored field that nobody set, as BrowserLink's may be; Dispatch then
        /// sends nothing.
        /// </summary>
        None = 0,
        CenterTownheart = 1,
        ResetCamera = 2,
        StorageFilter = 3,
        EjectItem = 4,
        CheatTools = 5,
        ProducerOutput = 6,
        DrifterNameTab = 7,
        MarkerPanel = 8,
        GameSpeedZero = 9,
        GameSpeedOne = 10,
        GameSpeedTwo = 11,
        GameSpeedThree = 12,
        OpenMap = 13,
        ResearchPanel = 14,
        SurvivalGuide = 15,
        AgentRenamedOriginal = 16,
        DiscordLink = 17,
        TwitterLink = 18,
        YoutubeLink = 19,
        RedditLink = 20,
        IssueTrackerLink = 21,
        DailyReports = 22,
        Logs = 23,
        TranslationLink = 24,
        BuildingSnapping = 25,
        BuildingGrid = 26,
        GameSpeedFour = 27,
        ToggleResearch = 128,
        ToggleEnergyOverlay = 129,
        ToggleProductionLimits = 130,
        ToggleAgentPanelMoraleTab = 131,
    }

    static readonly PerProcess<UIEvent> Shared = new(() => new());

    /// <summary>
    /// Holds only until the next Dispatch: if a listener of OpenMap dispatches ResetCamera, whoever
    /// reads this afterwards gets 2, not 13.
    /// </summary>
    public Type CallType { get; private set; }

    public static void Dispatch(Type type)
    {
        if (type == Type.None) return;
        Shared.Value.CallType = type;
        Shared.Value.Dispatch();
    }
}
