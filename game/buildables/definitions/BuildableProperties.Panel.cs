/*
 * Decides for a panel element whether it shows for this kind of building. An element can be
 * switched on in two ways, by its bit in UIElements or by a Show field of its own, and
 * ReturnShowElement looks at the bit first. The caller passes canShowElements to say whether the
 * building is far enough along for its working parts. Ids that neither way covers stay hidden.
 */
namespace WrackleGame;

/// <summary>
/// Which elements the building's panel shows, of those that ask here. Most ask the building for the component they tell of.
/// </summary>
public partial class BuildableProperties
{
    [Authored("uiElements")] public BuildablePanelElementId UIElements;
    [Authored] bool _showActivationElement;
    [Authored] bool _showDurabilityElements = true;
    [Authored] public bool ShowWorkshopElements;
    [Authored] public bool ShowFarmElements;
    [Authored] public bool ShowHouseElements;
    [Authored] public bool CanEjectFromStorage = true;
    [Authored] public bool ShowBoatElements;
    [Authored] public bool ShowResearchElements;
    [Authored] public bool ShowMooringPointElements;
    [Authored] public bool ShowMalfunctionElements = true;
    [Authored] public bool ShowBirdHouseElements;
    [Authored] public bool ShowEnergyItemProducerElements;
    [Authored] public bool ShowEnergyManualProducerElements;
    [Authored] public bool ShowEnergyGridLinkElements;
    [Authored] public bool ShowEnergyStorageElements;
    [Authored] public bool ShowEnergyGridEfficiency;
    [Authored] public bool ShowFisherElements;
    [Authored] public bool ShowSchoolElements;
    [Authored] public bool ShowRadioElements;

    /// <summary>
    /// Either setting is enough, so turning off the field has no effect while the bit is set.
    /// </summary>
    public bool ShowActivationElement => _showActivationElement || UIElements.HasFlag(BuildablePanelElementId.Activation);
    public bool ShowDurabilityElements => _showDurabilityElements || UIElements.HasFlag(BuildablePanelElementId.Durability);

    /// <summary>Most elements can be shown only once the building works; its filter can be set while it is being built.</summary>
    public bool ReturnShowElement(IBuildablePanelElement? element, bool canShowElements) =>
        element.Exists() && ReturnShowElement(element.Id, canShowElements);

    /// <inheritdoc cref="ReturnShowElement(IBuildablePanelElement?, bool)"/>
    public bool ReturnShowElement(BuildablePanelElementId id, bool canShowElements)
    {
        // A set bit settles the matter here, and the fields below are not asked. With Workshop and
        // StorageFilter set and canShowElements false, the filter shows and the workshop doesn't.
        // The bit also makes Activation, Durability and Malfunction wait for canShowElements,
        // which they don't do when only their field is set.
        if ((UIElements & id) != 0) return canShowElements || id == BuildablePanelElementId.StorageFilter;
        // Reached only when the bit is not set. The first three ids can show on an unfinished
        // building; the others need canShowElements as well as their field.
        return id switch
        {
            BuildablePanelElementId.Activation => ShowActivationElement,
            BuildablePanelElementId.Durability => ShowDurabilityElements,
            BuildablePanelElementId.Malfunction => ShowMalfunctionElements,
            _ => canShowElements && HasWorkingElement(id),
        };
    }

    /// <summary>
    /// Ids without a field, such as Storage or Field, end in the default case and can be shown only
    /// through UIElements. A new id with a Show field needs its own line here, or the field does
    /// nothing.
    /// </summary>
    bool HasWorkingElement(BuildablePanelElementId id) => id switch
    {
        BuildablePanelElementId.MooringPoint => ShowMooringPointElements,
        BuildablePanelElementId.Boat => ShowBoatElements,
        BuildablePanelElementId.Workshop => ShowWorkshopElements,
        BuildablePanelElementId.Farm => ShowFarmElements,
        BuildablePanelElementId.House => ShowHouseElements,
        BuildablePanelElementId.Research => ShowResearchElements,
        BuildablePanelElementId.Birdhouse => ShowBirdHouseElements,
        BuildablePanelElementId.EnergyItemProducer => ShowEnergyItemProducerElements,
        BuildablePanelElementId.EnergyManualProducer => ShowEnergyManualProducerElements,
        BuildablePanelElementId.EnergyGridLink => ShowEnergyGridLinkElements,
        BuildablePanelElementId.EnergyStorage => ShowEnergyStorageElements,
        BuildablePanelElementId.EnergyGridInformation => ShowEnergyGridEfficiency,
        BuildablePanelElementId.Fisher => ShowFisherElements,
        BuildablePanelElementId.School => ShowSchoolElements,
        BuildablePanelElementId.Radio => ShowRadioElements,
        _ => false,
    };
}
