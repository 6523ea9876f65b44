namespace WrackleGame;

/// <summary>How far the town's meals or drinks reach.</summary>
public static class Provisions
{
    /// <summary>From here on the player is told, in time to do something about it.</summary>
    const float LowDays = 2.5f;

    /// <summary>So much more than enough, or the next dawn would make it too little again.</summary>
    const float Ample = 1.5f;

    /// <summary>As of a frame. Murky water doesn't count: nobody should live on it.</summary>
    readonly record struct Outlook(int Frame, float Portions, float Enough)
    {
        public float Days => LowDays * Portions / Enough;
    }

    // Workshops ask many times in a frame, and it takes a look at everybody and at all that is on its way.
    static readonly PerScene<Dictionary<Item.Tags, Outlook>> Outlooks = new(static () => []);

    /// <param name="tag">Food or drink.</param>
    public static bool AreLow(Item.Tags tag) => ReturnPortions(tag) < ReturnEnough(tag);

    /// <summary>From so many portions on, meals or drinks aren't low.</summary>
    /// <param name="tag">Food or drink.</param>
    public static float ReturnEnough(Item.Tags tag) =>
        LowDays * ReturnDailyPortions(tag) * (Community.PlayerCommunity?.Agents.Count ?? 0);

    /// <summary>How many meals or drinks nobody has claimed, with those on their way to a store.</summary>
    /// <param name="tag">Food or drink.</param>
    public static int ReturnCount(Item.Tags tag) => (int)Sum(tag, static _ => 1);

    /// <summary>
    /// The same in portions, as drifters count them: where rations are counted, a small fruit is one as well as a large pie.
    /// </summary>
    /// <param name="tag">Food or drink.</param>
    public static float ReturnPortions(Item.Tags tag) => Sum(tag, PortionsOf);

    /// <summary>What one drifter needs a day, on average: the weather and some diseases make them need more.</summary>
    /// <param name="tag">Food or drink.</param>
    public static float ReturnDailyPortions(Item.Tags tag)
    {
        if (DietVital.Mode == DietVitalMode.OncePerDay || Community.PlayerCommunity is not { Agents.Count: > 0 } town) return 1;
        var portion = ItemSettings.Current.ReturnItemPropertiesWithTag(tag).First(static kind => kind.NutritionalValue == 1);
        // Workshops ask this in every frame, so it leaves no garbage.
        var need = 0f;
        foreach (var drifter in town.Agents) need += NeedOf(drifter, tag).DailyNeed;
        return need / town.Agents.Count / portion.Calories;
    }

    /// <param name="tag">Food or drink.</param>
    public static float ReturnDays(Item.Tags tag) => Community.PlayerCommunity is { Agents.Count: > 0 and var eaters }
        ? ReturnPortions(tag) / (eaters * ReturnDailyPortions(tag))
        : float.PositiveInfinity;

    /// <summary>
    /// How many meals or drinks the town can spare for gulls and gardens: all, or while somebody goes without, what is left
    /// beyond a day's for everybody.
    /// </summary>
    /// <param name="tag">Food or drink.</param>
    public static int CountSpare(Item.Tags tag)
    {
        var drifters = Community.PlayerCommunity?.Agents ?? [];
        foreach (var drifter in drifters)
            if (NeedOf(drifter, tag).Amount > 0)
                return Math.Max(0, (int)(ReturnPortions(tag) - ReturnDailyPortions(tag) * drifters.Count));
        return int.MaxValue;
    }

    /// <summary>With so many more of a kind the town has ample meals or drinks. None of what nobody should live on.</summary>
    public static int CountMissing(ItemProperties kind)
    {
        if (!kind.HasAnyTag(Item.Tags.Food | Item.Tags.Drink) || kind.ConsumptionPollution > 0) return 0;
        var outlook = ReturnOutlook(kind.HasAnyTag(Item.Tags.Food) ? Item.Tags.Food : Item.Tags.Drink);
        return Math.Max(0, (int)MathF.Ceiling((Ample * outlook.Enough - outlook.Portions) / PortionsOf(kind)));
    }

    /// <summary>
    /// Whether the town has as much food as the usual limit on one kind, and it reaches more than a day further than drink; or
    /// the other way round.
    /// </summary>
    /// <param name="tag">Food or drink.</param>
    public static bool IsAhead(Item.Tags tag)
    {
        var (own, other) = (ReturnOutlook(tag), ReturnOutlook(tag == Item.Tags.Food ? Item.Tags.Drink : Item.Tags.Food));
        return own.Portions >= ItemSettings.Current.DefaultProductionLimit && own.Days > 1 + other.Days;
    }

    static Outlook ReturnOutlook(Item.Tags tag)
    {
        if (Outlooks.Value.TryGetValue(tag, out var outlook) && outlook.Frame == Frame.Number) return outlook;
        var sound = Sum(tag, static kind => kind.ConsumptionPollution > 0 ? 0 : PortionsOf(kind));
        return Outlooks.Value[tag] = new(Frame.Number, sound, ReturnEnough(tag));
    }

    static float PortionsOf(ItemProperties kind) => DietVital.Mode == DietVitalMode.OncePerDay ? 1 : kind.NutritionalValue;

    static float Sum(Item.Tags tag, Func<ItemProperties, float> worth)
    {
        var sum = 0f;
        if (Community.PlayerCommunity is null) return sum;
        foreach (var kind in ItemSettings.Current.ReturnItemPropertiesWithTag(tag))
            sum += worth(kind) * ResourceManager.CountExpectedItems(kind);
        return sum;
    }

    static DietVital NeedOf(Agent drifter, Item.Tags tag) =>
        tag == Item.Tags.Drink ? drifter.Vitals.Thirst : drifter.Vitals.Hunger;
}
