namespace WrackleGame;

/// <summary>Meeting the demand of a frame, and deciding which generators are wanted.</summary>
public sealed partial class EnergyGrid
{
    /// <summary>A deficit is drawn from the storages; a surplus fills them, and what they can't take is lost.</summary>
    public void CalculateEfficiency(float deltaTime)
    {
        var consumption = deltaTime * ReturnEnergyConsumption();
        var production = deltaTime * ReturnEnergyProduction();
        var need = Math.Clamp(consumption - production, 0, ReturnStorageEnergy());
        var covered = production + need;

        var wasEfficient = GridEfficiency.Near(1);
        GridEfficiency = consumption <= 0 || covered.Near(consumption) ? 1 : (covered / consumption).Clamp01();
        if (wasEfficient != GridEfficiency.Near(1)) Announce();

        if (need > 0) RequestStorageEnergy(need);
        var used = Math.Min(consumption, production);
        var delivered = production > consumption ? used + FillStorageEnergy(production - consumption) : used;
        if (used > 0) new EnergyEvent(GameEventType.EnergyConsumed, used).Dispatch();
        if (delivered > 0) new EnergyEvent(GameEventType.EnergyProduced, delivered).Dispatch();
    }

    /// <summary>In equal shares, the emptiest first, so that the fuller ones make up for it. Returns what it got.</summary>
    public float RequestStorageEnergy(float requestedAmount)
    {
        var count = ReturnAvailableStorageCount();
        if (count < 1) return 0;
        var remaining = Math.Min(requestedAmount, ReturnStorageEnergy());
        var share = remaining / count;
        var got = 0f;
        Sorting.SlowSort(Storages);
        for (var i = Storages.Count - 1; i >= 0; i--)
        {
            if (Storages[i].IsEmpty) continue;
            var gaveShare = Storages[i].TryRequestEnergy(share, out var given);
            got += given;
            remaining -= given;
            if (!gaveShare && --count > 0) share = remaining / count;
        }
        new EnergyEvent(GameEventType.EnergyConsumed, got).Dispatch();
        return got;
    }

    /// <summary>In equal shares, the fullest first, so that its overflow goes to the others. Returns what went in.</summary>
    public float FillStorageEnergy(float amountToStore)
    {
        var count = ReturnNonFullStorageCount();
        if (count < 1) return 0;
        var added = 0f;
        Sorting.SlowSort(Storages);
        foreach (var storage in Storages)
        {
            if (storage.IsFull) continue;
            storage.TryAddEnergy(amountToStore / count--, out var taken);
            added += taken;
            amountToStore -= taken;
        }
        return added;
    }

    public bool ReturnRequiresEnergyFromProducer(IEnergyGridProducer producer)
    {
        if (Storages.Count == 0) return ReturnEnergyProductionExcludingProducer(producer) < ReturnEnergyRequirement();
        return !IsFull && producer.EnergyFillPercentage >= ReturnStorageEnergy() / ReturnStorageCapacity();
    }

    /// <summary>Without a storage, a generator waits for every idle one of a higher priority that could run instead.</summary>
    public bool IsHighestPriority(IEnergyGridProducer producer)
    {
        if (Storages.Count > 0) return true;
        var bar = 0;
        foreach (var other in Producers)
            if (!other.IsGenerating && other.ReturnCanRun() && ReturnRequiresEnergyFromProducer(other))
                bar = Math.Max(bar, other.Priority);
        return producer.Priority >= bar;
    }
}
