using WrackleGame;

namespace Wrackle.Tests;

public sealed class AgentIdentityTests
{
    [Fact]
    public void In_a_crowd_of_thirty_no_two_are_alike_and_all_wear_what_the_model_has()
    {
        using var town = Town.Start(drifters: 30);
        Assert.Equal(30, town.Drifters.Select(drifter => drifter.DrifterRig.Look()).Distinct().Count());
        Assert.Equal(30, town.Drifters.Select(drifter => drifter.Name.Split(' ')[0]).Distinct().Count());
        Assert.All(town.Drifters, drifter => Assert.Equal(drifter.Descriptor.Gender, drifter.DrifterRig.Gender));
        Assert.All(Assets.All<DrifterLookPart>().SelectMany(part => part.Variants).Where(variant => variant.Value.Length > 0),
            variant => Assert.True(Models.Layout("drifter").HasVariant(variant.Key, variant.Value), $"{variant}"));
    }

    [Fact]
    public void Strangers_share_a_past_or_a_trait_only_when_there_are_more_of_them_than_of_those()
    {
        using var town = Town.Start(drifters: 0);
        var lots = AgentDescriptor.GetProperties();
        var crowd = lots.PastBackgrounds.Select(_ => AgentDescriptor.CreateInstance()).ToList();
        Assert.Equal(lots.PastBackgrounds.ToHashSet(), crowd.Select(one => one.PastBackground!).ToHashSet());
        Assert.Equal(lots.PresentBackgrounds.ToHashSet(), crowd.Select(one => one.PresentBackground!).ToHashSet());
        Assert.Contains(AgentDescriptor.CreateInstance().PastBackground, lots.PastBackgrounds);
    }

    [Fact]
    public void A_past_brings_its_duty_to_the_top_and_its_quirk_goes_with_it()
    {
        using var town = Town.Start(drifters: 0);
        var doctor = town.Join("doctor");
        Assert.Equal(AssignmentType.Medicine, doctor.ReturnAssignmentsByPriority()[0].Type);
        doctor.Vitals.Pollution.Increase(3);
        Assert.Equal(0, doctor.Vitals.Pollution.Level);

        doctor.ForcePastBackground(Assets.Get<DrifterAttributesEffect>("baker"));
        doctor.Vitals.Pollution.Increase(3);
        Assert.Equal(3, doctor.Vitals.Pollution.Level);
        Assert.Equal(0, doctor.Attributes.ReturnTotalAttributePoints(DrifterAttributes.AttributeType.Medicine));
    }

    [Fact]
    public void A_profile_gives_one_drifter_whom_texts_can_name_and_who_starts_her_quest_once()
    {
        using var town = Town.Start(drifters: 0, content: """
            QuestProperties lost_bell: { dialogueTree: d_ropes, showQuestCompletePanel: false }
            AgentProfile bell_ringer:
              { name: Nell Ringer, properties: drifter, genders: [Female], localizationParameter: RINGER, quest: lost_bell }
            """);
        var profile = Assets.Get<AgentProfile>("bell_ringer");
        var nell = profile.GetDescriptor();
        Assert.Same(nell, profile.GetDescriptor());
        Assert.Equal((EGender.Female, "Ask Nell Ringer"), (nell.Gender, Texts.Fill("Ask {RINGER}")));
        Assert.True(nell.HasQuestToStart());

        GameManager.AgentManager!.SpawnStartingAgent(nell);
        town.Aboard().Run(1);
        Assert.False(nell.HasQuestToStart());
    }

    [Fact]
    public void A_look_worn_over_the_own_changes_only_its_slots_and_is_not_saved()
    {
        using var town = Town.Start(drifters: 1, content: """
            DrifterLookProperties seasick: { rigPrefab: man_rig, bodyMaterialProperties: [{ color: 88aa66 }] }
            """);
        var (seasick, rig) = (Assets.Get<DrifterLookProperties>("seasick"), town.Drifters[0].DrifterRig);
        var (own, top) = (rig.Look(), rig[DrifterPartSlot.Top]);
        town.Drifters[0].ApplyAlternativeLook(seasick);
        Assert.Equal((seasick[DrifterColorSlot.BodyColor][0], top), (rig[DrifterColorSlot.BodyColor], rig[DrifterPartSlot.Top]));
        town.Drifters[0].UndoAlternativeLook(seasick);
        Assert.Equal(own, rig.Look());

        town.Drifters[0].ApplyAlternativeLook(seasick);
        town.SaveAndLoad();
        Assert.Equal(own, town.Drifters[0].DrifterRig.Look());
    }

    [Fact]
    public void All_names_of_a_combination_include_the_last()
    {
        using var town = Town.Start(drifters: 0, content: """
            CombinationNameGenerator pairs: { joiner: "-", names: [{ names: [a, b, c] }, { names: [x, y] }] }
            """);
        List<string> names = [];
        Assets.Get<NameGenerator>("pairs").AddAllNames(names);
        Assert.Equal(["a-x", "a-y", "b-x", "b-y", "c-x", "c-y"], names);
    }

    [Theory]
    [InlineData(VitalType.Hunger, "tinned_food 1", 1)]
    [InlineData(VitalType.Thirst, "water 1", 0)]
    public void The_last_meal_goes_to_the_hungriest_and_the_last_drink_to_the_least_thirsty(VitalType need,
        string stock, int served)
    {
        using var town = Town.Start(drifters: 2, stock).Aboard();
        var needs = town.Drifters.ConvertAll(drifter => need == VitalType.Hunger
            ? drifter.Vitals.Hunger
            : (DietVital)drifter.Vitals.Thirst);
        needs[0].SetValue(-50);
        needs[1].SetValue(-150);

        GameManager.AgentManager!.DistributeConsumables(isSimulation: true);

        Assert.Equal([served],
            needs.Index().Where(each => each.Item.Diet.LastReservedItemToConsume is not null).Select(each => each.Index));
        Assert.DoesNotContain(needs, vital => vital.HasProject());
    }
}
