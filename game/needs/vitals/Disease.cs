namespace WrackleGame;

/// <summary>What pollution does to a drifter. Every sick one has a copy of its own.</summary>
public class Disease : PersistentProperties
{
    [Authored] TermRef _name;
    [Authored] IconProperties _icon = null!;
    [Authored] TermRef _description;
    [Authored] ItemProperties? _medication;

    public new TermRef Name => _name;
    public IconProperties Icon => _icon;
    public TermRef Description => _description;

    /// <summary>None for a disease without a cure.</summary>
    public ItemProperties? Medication => _medication;

    public override Types Type => Types.DiseaseProperties;

    /// <summary>True when the drifter needs no bed, or is on its way to one.</summary>
    public bool TryReserveMedPod(Agent agent) => Medication is null || agent.Vitals.Pollution.HasProject();
}
