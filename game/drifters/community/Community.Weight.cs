namespace WrackleGame;

/// <summary>What a community weighs: the heavier the town, the more energy each metre of sailing costs.</summary>
public sealed partial class Community
{
    /// <summary>The townheart's, once that is finished.</summary>
    public Engine? Engine { get; set; }

    /// <summary>-1 below the first tier; <see cref="WeightTier"/> then stays the last one that applied.</summary>
    public int WeightTierIndex { get; private set; }
    public GameplaySettings.WeightTier WeightTier { get; private set; }

    // The engine asks in every frame, so this makes no garbage.
    public float ReturnWeight()
    {
        var weight = 0f;
        foreach (var buildable in Buildables) weight += buildable.ReturnWeight();
        return weight;
    }

    public float ReturnBuildingWeights() => Buildables.Sum(buildable => buildable.ReturnConstructionWeight());

    public float ReturnStorageWeights() => Buildables.Sum(buildable => buildable.ReturnStorageWeight());

    public string ReturnWeightOverCapacityString()
    {
        var settings = GameSettings.Instance!.BuildableSettings;
        var capacity = Engine.TownTugCapacity;
        return settings.WeightMode == BuildableSettings.WeightModes.Items
            ? ReplaceWeightVariables(settings.WeightTotalString.Text, ReturnStorageWeights(), ReturnBuildingWeights(), capacity)
            : $"{ReturnWeight():F0}/{capacity:F0}";
    }

    public static string ReplaceWeightVariables(
        string text, float totalStorageWeight, float totalBuildingWeight, float totalWeightCapacity) => text
        .Replace("%TOTALSTORAGEWEIGHT%", $"{totalStorageWeight:0.#}", StringComparison.OrdinalIgnoreCase)
        .Replace("%TOTALBUILDINGWEIGHT%", $"{totalBuildingWeight:0.#}", StringComparison.OrdinalIgnoreCase)
        .Replace("%TOTALWEIGHT%", $"{totalStorageWeight + totalBuildingWeight:0.#}", StringComparison.OrdinalIgnoreCase)
        .Replace("%TOTALWEIGHTCAPACITY%", $"{totalWeightCapacity}", StringComparison.OrdinalIgnoreCase);

    void UpdateWeightTier()
    {
        WeightTierIndex = GameplaySettings.GetWeightTierIndex(ReturnWeight());
        if (GameplaySettings.TryGetWeightTierData(WeightTierIndex, out var tier)) WeightTier = tier;
    }
}
