/*
 * Turns experience into levels, levels into points and points into expertise, and saves the
 * outcome. AddTotalExperience buys as many levels as the experience covers, calling AddLevel for
 * each, and TryLevelAttribute trades a point for expertise through AddExpertise. Signals reach
 * those listening to this sheet, while dispatched events go out to the whole game. Gaining
 * experience and spending points rely on the agent, so Initialize must have been called before.
 */
namespace WrackleGame;

/// <summary>Experience brings levels, and every level a point to spend.</summary>
public sealed partial class DrifterAttributes
{
    /// <summary>
    /// Ties the drifter's highest level to that of its attributes: if an attribute can reach 5, the
    /// drifter can reach 5 * 8 = 40.
    /// </summary>
    const int LevelsPerAttributeLevel = 8;

    public Signal LevelIncreasedEvent { get; } = new();
    public Signal AvailableSpendingPointsUpdatedEvent { get; } = new();

    public int Level { get; private set; }

    /// <summary>Towards the next level.</summary>
    public float Experience { get; private set; }

    public int SpendablePoints { get; private set; }

    public int MaximumAttributeLevel => _expertiseProperties.MaximumLevel;
    public int MaximumDrifterLevel => MaximumAttributeLevel * LevelsPerAttributeLevel;
    public float NormalizedLevel => (float)Level / MaximumDrifterLevel;

    /// <summary>
    /// Follows Level, so it has to be read again after each level gained.
    /// </summary>
    float Requirement => ExpertiseManager.ReturnDrifterLevelRequirement(Level);

    /// <summary>
    /// A requirement of 0 gives 0 instead of a division by zero.
    /// </summary>
    public float ReturnNormalizedExperience() => Requirement > 0 ? Experience / Requirement : 0;

    /// <summary>Only bought points count.</summary>
    public bool IsMaximumLevel(AttributeType type) =>
        ReturnAttribute(type) is not { } attribute || attribute.Expertise >= MaximumAttributeLevel;

    /// <summary>Whether a player can spend a point on it: none is lost on work that the town will never have.</summary>
    public bool IsOffered(AttributeType type) =>
        SpendablePoints > 0 && !IsMaximumLevel(type) && ReturnAttribute(type) is { IsUseless: false };

    public void AddTotalExperience(float experience, bool addResearchPoints)
    {
        if (Level >= MaximumDrifterLevel) return;
        Experience += experience;
        // The cost is taken off before AddLevel raises Level, since that changes Requirement. With
        // 250 experience and costs of 100, 120 and 150, two levels are gained and 30 is carried
        // over.
        while (Level < MaximumDrifterLevel && Requirement <= Experience)
        {
            Experience -= Requirement;
            AddLevel(1, addResearchPoints, addSpendablePoints: true, sendNotification: true);
        }
        // There is no next level to save for at the top, so the rest is dropped and the progress
        // reads 0.
        if (Level >= MaximumDrifterLevel) Experience = 0;
        new AgentFloatEvent(GameEventType.AgentExperienceGained, _agent!, experience).Dispatch();
    }

    public void AddLevel(int amount, bool addResearchPoints, bool addSpendablePoints, bool sendNotification)
    {
        if (Level >= MaximumDrifterLevel) return;
        Level += amount;
        if (addSpendablePoints)
        {
            SpendablePoints += amount;
            AvailableSpendingPointsUpdatedEvent.Raise();
        }
        if (addResearchPoints) _agent!.Community?.Research?.AddResearchPoints(amount);
        LevelIncreasedEvent.Raise();
        if (sendNotification)
            NotificationHandler.AddNotification(GameSettings.Instance!.UISettings.LevelUpNotification,
                new AgentObjectOfInterest(_agent!));
        GameEventDispatcher.Dispatch(GameEventType.AgentLevelGained);
    }

    /// <summary>Spends one point.</summary>
    public bool TryLevelAttribute(AttributeType type)
    {
        // Both checks come before the point is taken. IsMaximumLevel is also true for a type that
        // is not on the sheet, so no point is lost on one.
        if (SpendablePoints == 0 || IsMaximumLevel(type)) return false;
        SpendablePoints--;
        AddExpertise(type, 1);
        AvailableSpendingPointsUpdatedEvent.Raise();
        new AttributeEvent(GameEventType.AgentAttributeLeveled, type, _agent!).Dispatch();
        return true;
    }

    /// <summary>
    /// Holds bought points, experience, level and unspent points. The effects on the sheet are not
    /// part of it.
    /// </summary>
    [Serializable]
    public sealed class PersistentData(DrifterAttributes attributes)
    {
        public BoughtPoints[] AttributesData =
            [.. attributes._attributes.Select(
                attribute => new BoughtPoints { AttributeType = attribute.Type, Expertise = attribute.Expertise })];

        public float Experience = attributes.Experience;
        public int Level = attributes.Level;
        public int SpendablePoints = attributes.SpendablePoints;

        public void Restore(DrifterAttributes sheet)
        {
            // Saved types that the sheet lacks are skipped, and attributes that the save lacks
            // keep the expertise they have.
            foreach (var saved in AttributesData)
                if (sheet.ReturnAttribute(saved.AttributeType) is { } attribute) attribute.Expertise = saved.Expertise;
            (sheet.Experience, sheet.Level, sheet.SpendablePoints) = (Experience, Math.Max(Level, 0), SpendablePoints);
            // Expertise was written directly above, which raises nothing, so the signals follow
            // here. They come last so that listeners read a fully restored sheet.
            sheet.AttributesUpdatedEvent.Raise();
            sheet.LevelIncreasedEvent.Raise();
            sheet.AvailableSpendingPointsUpdatedEvent.Raise();
        }
    }

    [Serializable]
    public struct BoughtPoints
    {
        public AttributeType AttributeType;
        public int Expertise;
    }
}
