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

    /// <summary>The one in the town that its line speaks of, begun or finished.</summary>
    [OnlyAlive] Buildable? Building { get; }

    /// <summary>What its line asks to build now, and the build menu has a card for.</summary>
    PlaceableProperties? ToBuild { get; }

    /// <summary>A landmark or debris to which the player is led for it. None while it leads nowhere.</summary>
    ISpawner? Place { get; }

    /// <summary>It has all that it takes, also while somebody is still at it.</summary>
    bool IsSupplied { get; }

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
