using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>One thing that a quest, or a talk, waits for. Its text is what the player reads.</summary>
public interface IQuestObjective
{
    interface IPersistentData
    {
        /// <summary>The <see cref="UniqueID"/> of its objective.</summary>
        int ObjectiveHashCode { get; }

        bool TryRestore(IQuestObjective objective);
    }

    Quest? Quest { get; }
    bool IsOptional { get; }
    bool IsHidden { get; }

    /// <summary>Until its time is up; 0 without a limit.</summary>
    int DaysLeft { get; }
    ushort UniqueID { get; }

    /// <summary>
    /// Where a click on its line leads: a card of the build menu, a building, an idea in the tech tree, or a place at sea.
    /// </summary>
    object? Way { get; }

    /// <summary>It can be done now, and nobody is at it.</summary>
    bool NeedsPlayer { get; }

    /// <summary>What somebody says about it when it is shown, or in a lesson when its turn comes.</summary>
    DialogueTrigger? Talk { get; }

    bool IsCompleted();

    /// <summary>What it asks to build, fit or research.</summary>
    IEnumerable<ResearchUnlockable> ReturnWanted();

    /// <summary>What the town must still research for it, in that order.</summary>
    IEnumerable<TechTreeNode> ReturnIdeas();

    /// <summary>Starts watching the game.</summary>
    void Initialize();
    void Uninitialize();

    /// <summary>Its group becomes the current one, or is left.</summary>
    void SetActive(bool active);
    void InitializeDialogueTriggers();
    void UninitializeDialogueTriggers();
    void SetOwningQuest(Quest? quest);
    void TriggerObjectivesGroupCompleted();
    void TriggerShownToPlayer();
    void RepeatTalk();
    void PassDay();
    bool TryFindDialogueTrigger(ushort id, [NotNullWhen(true)] out DialogueTrigger? trigger);
    IPersistentData GetPersistentData();

    /// <summary>What is authored, without any progress.</summary>
    IQuestObjective Clone();
}

/// <summary>Where a counting objective takes its first count from.</summary>
public enum ObjectiveAmountInitialization { Zero = 0, Community = 1, StatsManager = 2 }

/// <summary>When an objective starts to watch: with its quest, or with its group.</summary>
public enum ObjectiveInitialization { Initialize = 0, SetActive = 1 }
