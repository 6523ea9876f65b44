/*
 * Builds tooltip texts by replacing marks such as %ATTRIBUTE% in localized terms, in upper or
 * lower case. The short ReturnDetailedTooltipText passes the drifter's present points and affinity
 * to the long one, which puts the speed, morale and duties together; callers can give other
 * amounts to the long one directly.
 */
namespace WrackleGame;

/// <summary>What tooltips say about an attribute.</summary>
public sealed partial class DrifterAttributes
{
    const StringComparison AnyCase = StringComparison.OrdinalIgnoreCase;

    public static string ReplaceModifiers(string text, DrifterAttributes attributes, AttributeType type, int count)
    {
        // The gain is already held within the modifier limits. With a modifier of 0.05, 3 points
        // give 0.15, which is written as 15% before AddSign treats it.
        var gain = attributes.ReturnAttributeModifier(type, count);
        return text.Replace("%ATTRIBUTE%", $"{gain:0%}".AddSign(gain), AnyCase);
    }

    public static string ReplaceMorale(string text, int count) => text.Replace("%MORALE%", $"{count}".AddSign(count), AnyCase);

    public static string ReturnDetailedTooltipText(DrifterAttributes attributes, Attribute attribute, AttributeType type) =>
        ReturnDetailedTooltipText(attributes, attribute, type, attributes.ReturnTotalAttributePoints(type),
            attributes.ReturnAffinityAmount(type));

    public static string ReturnDetailedTooltipText(
        DrifterAttributes attributes, Attribute attribute, AttributeType type, int modifierAmount, int affinityAmount)
    {
        var text = ReplaceModifiers(attribute.ModifierTooltip.Text, attributes, type, modifierAmount);
        // Without any affinity the morale line is left out, rather than shown with a 0.
        if (affinityAmount != 0)
            text = ReplaceMorale($"{text}\n{attribute.MoraleTooltip.Text}", attributes.ReturnMoraleImpact(affinityAmount));
        if (attributes.TryReturnAffectedAssignmentText(type, out var duties))
            text += "\n\n" + attribute.AffectedAssignmentsTooltip.Text.Replace("%ASSIGNMENTS%", duties, AnyCase);
        return text;
    }

    public TermRef ReturnAttributeName(AttributeType type) => ReturnAttribute(type)?.Name ?? default;

    public bool TryReturnAffectedAssignmentText(AttributeType type, out string text)
    {
        // A type that is not on the sheet has no duties, which gives an empty text and false.
        var duties = ReturnAttribute(type)?.AffectedAssignments ?? [];
        text = string.Join(", ",
            duties.Select(duty => GameSettings.Instance!.ProjectSettings.ReturnAssignmentSetting(duty)?.Name));
        return duties.Count > 0;
    }

    public bool TryReturnAffectedAttributesText(AssignmentSetting setting, out string text)
    {
        // Sorting by the number of the type keeps the names in the same order however the sheet is
        // arranged.
        var affecting = _attributes.Where(attribute => attribute.ReturnAffectsAssignment(setting.Type))
            .OrderBy(attribute => attribute.Type);
        text = string.Join(", ", affecting.Select(attribute => attribute.Name.Text));
        return text.Length > 0;
    }
}
