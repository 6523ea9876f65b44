namespace WrackleGame;

/// <summary>The number that stands for a component in the overview and the overlay. An idle one shows what it would do.</summary>
public readonly record struct EnergyReading(string Text, bool IsActive)
{
    /// <summary>None for poles and engines.</summary>
    public static EnergyReading? Of(IEnergyGridComponent component) => component switch
    {
        IEnergyGridStorage storage => new($"{storage.EnergyAmount:F0}", true),
        EnergyGenerator { IsGenerating: true } generator => new($"+{generator.Production:F0}", true),
        EnergyGenerator generator => new($"+{generator.BaseEnergyRate:F0}", false),
        ProducerEnergy workshop => new($"-{workshop.Producer.ReturnEnergyCost():F0}", workshop.CurrentEnergyConsumption > 0),
        _ => null,
    };
}
