using WrackleGame;

namespace Wrackle.Tests;

public sealed class SicknessTests
{
    internal static Pollution Infect(Agent drifter, string disease = "sea_rash")
    {
        drifter.Vitals.Pollution.AssignDisease(Assets.Get<Disease>(disease));
        return drifter.Vitals.Pollution;
    }

    static int Sick(Town town) => town.Drifters.Count(one => one.Vitals.Pollution.CurrentDisease is not null);

    static MedPod Pod(Town town) => town.Buildings("sick_bay")[0].Get<MedPod>()!;

    static Clinic Clinic(Town town) => town.Buildings("clinic")[0].Get<Clinic>()!;

    static Town InTreatment(int patients = 1)
    {
        var town = Town.Start(drifters: 4, stock: "salve 1");
        town.Place("sick_bay", at: (7, 0), finished: true);
        foreach (var drifter in town.Drifters.Take(patients)) Infect(drifter);
        town.RunUntil(() => Pod(town).Progress > 0.5f);
        return town;
    }

    static Town InConsultation()
    {
        var town = Town.Start(drifters: 4, stock: "salve 2");
        town.Place("clinic", at: (8, 0), finished: true);
        town.Run(10);
        town.SkipToNextMorning();
        town.RunUntil(() => Clinic(town).Doctor.Exists());
        foreach (var drifter in town.Drifters.Where(one => one != Clinic(town).Doctor).Take(2)) Infect(drifter).Set(6);
        town.RunUntil(() => Clinic(town).IsBusy());
        return town;
    }

    [Fact]
    public void Pollution_past_the_limit_brings_one_disease_with_its_notice_and_look()
    {
        using var town = Town.Start(drifters: 1);
        var (drifter, pollution) = (town.Drifters[0], town.Drifters[0].Vitals.Pollution);
        pollution.Increase(11);
        var disease = pollution.CurrentDisease;
        pollution.Increase(6);
        Assert.Equal((5f, disease), (pollution.Level, pollution.CurrentDisease));
        Assert.NotNull(drifter.Descriptor.AlternativeLook);
        var notice = Assets.Get<NotificationProperties>($"notice_{((Asset)disease!).Name}");
        Assert.True(GameManager.UIManager!.NotificationHandler!.WasNotified(notice));
        pollution.ConsumeItem(new(disease.Medication!));
        Assert.Equal((null, null), (pollution.CurrentDisease, drifter.Descriptor.AlternativeLook));
    }

    [Theory]
    [InlineData("sea_rash")]
    [InlineData("brine_fever")]
    [InlineData("bilge_breath")]
    public void Without_medicine_an_illness_lasts_as_many_days_as_its_card_says(string disease)
    {
        using var town = Town.Start(drifters: 1);
        var pollution = Infect(town.Drifters[0], disease);
        for (var day = pollution.CurrentDisease!.DiseaseDays; day > 0; day--) town.SkipToNextMorning();
        Assert.NotNull(pollution.CurrentDisease);
        town.SkipToNextMorning();
        Assert.Null(pollution.CurrentDisease);
    }

    [Fact]
    public void Who_drowns_in_a_fever_takes_the_sweat_along()
    {
        using var town = Town.Start(drifters: 2);
        var swimmer = town.Drifters.Find(drifter => drifter.IsInWater)!;
        Infect(swimmer, "brine_fever");
        Assert.Single(swimmer.DrifterRig.ParticleSystems);
        swimmer.KillAgent();
        town.RunUntil(() => !swimmer.Exists());
    }

    [Fact]
    public void Only_swimming_takes_up_the_waters_dirt()
    {
        using var town = Town.Start(drifters: 1);
        VitalProperties.Pollution[] dirtEverywhere = [new(PollutionLevels.None, 39)];
        Town.Override(Assets.Get<VitalProperties>("drifter_vitals"), "_swimmingPollution", dirtEverywhere);
        var swimmer = town.Drifters[0];
        swimmer.Navigator.PlaceAt(new(40, 0, 0));
        town.Run(30);
        var level = swimmer.Vitals.Pollution.Level;
        Assert.InRange(level, 0.5f, 2);
        town.Run(10);
        Assert.Equal(level, swimmer.Vitals.Pollution.Level);
    }

    [Fact]
    public void A_patient_whom_no_doctor_visits_gets_up_to_drink()
    {
        using var town = Town.Start(drifters: 2, stock: "salve 1, water 1", needs: true);
        town.Place("sick_bay", at: (7, 0), finished: true);
        town.Drifters[1].TryUpdateAssignmentPriority(AssignmentType.Medicine, AssignmentPriority.None);
        Infect(town.Drifters[0]);
        town.RunUntil(() => Pod(town).OccupyingPatient.Exists());
        town.Drifters[0].Vitals.Thirst.SetValue(-1);
        town.RunUntil(() => town.Total("water") == 0 && Pod(town).OccupyingPatient.Exists(), 30);
    }

    [Fact]
    public void Who_falls_ill_at_the_capstan_leaves_it_for_the_cot()
    {
        using var town = Town.Start(drifters: 2, stock: "salve 1");
        town.Place("sick_bay", at: (7, 0), finished: true);
        town.HeartGrid.RequestStorageEnergy(5000);
        town.RunUntil(() => town.Heart.Get<EnergyManualProducer>()!.IsGenerating);
        Infect(town.Heart.Get<EnergyManualProducer>()!.GeneratingAgent!);
        town.RunUntil(() => Pod(town).OccupyingPatient.Exists(), 40);
    }

    [Fact]
    public void The_only_one_who_nurses_cannot_treat_himself_and_the_town_is_told()
    {
        using var town = Town.Start(stock: "salve 1").Aboard();
        var bay = town.Place("sick_bay", at: (7, 0), finished: true);
        foreach (var other in town.Drifters.Skip(1))
            other.TryUpdateAssignmentPriority(AssignmentType.Medicine, AssignmentPriority.None);
        Infect(town.Drifters[0]);
        town.RunUntil(() => Pod(town).OccupyingPatient.Exists());
        town.Run(2);
        Assert.Equal(["job_nobodys_duty"], bay.Alerts().Select(alert => alert.Name));

        town.Drifters[1].TryUpdateAssignmentPriority(AssignmentType.Medicine, AssignmentPriority.Default);
        town.RunUntil(() => Sick(town), reaches: 0, 60);
    }

    [Fact]
    public void The_last_one_on_his_feet_nurses_the_others_though_he_is_ill_and_works_on_when_he_is_alone()
    {
        using var town = Town.Start(drifters: 2, stock: "salve 3, driftwood 6").Aboard();
        var bay = town.Place("sick_bay", at: (7, 0), finished: true);
        town.Place("sick_bay", at: (-7, 0), finished: true);
        foreach (var drifter in town.Drifters) Infect(drifter);
        town.RunUntil(() => Sick(town), reaches: 0, 120);

        Infect(town.Drifters[0]);
        town.RunUntil(() => Pod(town).OccupyingPatient.Exists());
        town.Drifters[1].Vitals.KillAgent();
        town.Place("salt_boiler", at: (0, 7), finished: true).Get<Producer>()!.KeepMaking("boil_water");
        town.RunUntil(() => town.Total("water") > 0, 60);
        Assert.Empty(bay.Alerts());
    }

    [Fact]
    public void One_medicine_cures_one_of_two_and_the_other_recovers_in_time()
    {
        using var town = InTreatment(patients: 2);
        town.SaveAndLoad();
        town.RunUntil(() => Sick(town), reaches: 1, 15);
        Assert.Equal(0, town.Total("salve"));
        for (var day = 0; day < 4; day++) town.SkipToNextMorning();
        Assert.Equal(1, Sick(town));
        town.SkipToNextMorning();
        Assert.Equal(0, Sick(town));
    }

    [Fact]
    public void Another_doctor_finishes_when_the_first_is_called_away()
    {
        using var town = InTreatment();
        Pod(town).Doctor!.Vitals.KillAgent();
        town.RunUntil(() => Sick(town), reaches: 0, 22);
    }

    [Theory]
    [InlineData("recovers")]
    [InlineData("dies")]
    [InlineData("called away")]
    [InlineData("switched off")]
    public void A_patient_who_leaves_uncured_frees_pod_doctor_and_medicine(string how)
    {
        using var town = InTreatment();
        var (pod, patient, doctor) = (Pod(town), town.Drifters[0], Pod(town).Doctor!);
        if (how == "recovers") patient.Vitals.Pollution.CurrentDisease!.FinishDisease(patient);
        else if (how == "dies") patient.Vitals.KillAgent();
        else if (how == "called away") patient.Assignment!.Stop(ProjectFlags.Cancelled);
        else pod.Buildable.Deactivate();
        Assert.Equal((null, null, null), (patient.Vitals.Pollution.CurrentDiseaseMedPod, doctor.Assignment, pod.Doctor));
        pod.Buildable.Activate();
        Infect(doctor);
        town.RunUntil(() => pod.Doctor.Exists());
        Assert.True(pod.Progress < 0.1f);
        town.RunUntil(() => town.Total("salve"), reaches: 0, 30);
    }

    [Theory]
    [InlineData("sick_bay", "waiting_for_patient")]
    [InlineData("clinic", "clinic_closed")]
    public void A_place_for_the_sick_says_when_it_is_medicine_that_they_wait_for(string building, string status)
    {
        using var town = Town.Start(drifters: 1, stock: "tonic 1");
        var place = town.Place(building, at: (8, 0), finished: true);
        var pollution = Infect(town.Drifters[0]);
        town.Run(1);
        Assert.Equal("medicine_missing", place.Status!.Name);
        pollution.CurrentDisease!.FinishDisease(town.Drifters[0]);
        town.Run(1);
        Assert.Equal(status, place.Status!.Name);
    }

    [Theory]
    [InlineData("clinic", "clinic_closed")]
    [InlineData("sick_bay", "waiting_for_patient")]
    public void A_sick_bay_that_stands_idle_says_the_same_after_loading(string building, string status)
    {
        using var town = Town.Start(drifters: 1);
        town.Place(building, at: (8, 0), finished: true);
        Assert.Equal(status, town.Buildings(building)[0].Status!.Name);
        town.SaveAndLoad();
        Assert.Equal(status, town.Buildings(building)[0].Status!.Name);
    }

    [Fact]
    public void A_clinic_that_waits_for_its_doctor_by_day_says_why_nobody_comes()
    {
        using var town = Town.Start(drifters: 1);
        var clinic = town.Place("clinic", at: (30, 0), finished: true);
        var drifter = town.Drifters[0];
        drifter.TryUpdateAssignmentPriority(AssignmentType.Medicine, AssignmentPriority.None);
        town.SkipToNextMorning();
        town.Run(2);
        Assert.Equal(["job_nobodys_duty"], clinic.Alerts().Select(alert => alert.Name));

        drifter.TryUpdateAssignmentPriority(AssignmentType.Medicine, AssignmentPriority.Highest);
        town.RunUntil(() => drifter.Assignment?.Project.Target == clinic.SceneObject);
        town.Run(0.1f);
        Assert.Empty(clinic.Alerts());
        town.RunUntil(() => Clinic(town).Doctor.Exists());
        Assert.Equal("waiting_for_patient", clinic.Status!.Name);
        town.RunUntil(() => !Clinic(town).Doctor.Exists(), 90);
        town.Run(1);
        Assert.Equal("clinic_closed", clinic.Status!.Name);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(10)]
    [InlineData(30)]
    public void A_clinic_cures_and_cleans_its_patients_in_turn(int secondsUntilLoading)
    {
        using var town = InConsultation();
        town.Run(secondsUntilLoading);
        if (secondsUntilLoading > 0) town.SaveAndLoad();
        town.RunUntil(() => Sick(town), reaches: 0, 90);
        Assert.Equal((0, 0f), (town.Total("salve"), town.Drifters.Sum(one => one.Vitals.Pollution.Level)));
        Assert.Null(Clinic(town).Doctor);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_patient_who_is_called_away_does_not_hold_up_the_clinic(bool isInside)
    {
        using var town = InConsultation();
        var other = town.Drifters.Single(one => one.Vitals.Pollution.CurrentDisease is not null && one != Clinic(town).Patient);
        (isInside ? Clinic(town).Patient! : other).Vitals.KillAgent();
        town.RunUntil(() => Sick(town) == 0 && !Clinic(town).Doctor.Exists(), 90);
        Assert.Equal(1, town.Stock("salve"));
    }

    [Fact]
    public void A_patient_who_is_given_another_duty_stays_with_the_doctor()
    {
        using var town = InConsultation();
        var patient = Clinic(town).Patient!;
        patient.TryUpdateAssignmentPriority(AssignmentType.Cooking, AssignmentPriority.Highest);
        Assert.Same(patient, Clinic(town).Patient);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_disease_is_slept_off_in_bed_or_on_the_deck(bool isHoused)
    {
        using var town = Town.Start(drifters: 1,
            content: "ProjectProperties sleep_it_off: { taskQueue: [{ kind: DiseaseSleep }] }");
        Town.Override(Assets.Get<Disease>("sea_rash"), "_diseaseTime", 5f);
        var home = isHoused ? town.Place("shelter", at: (8, 0), finished: true) : null;
        var drifter = town.Drifters[0];
        Infect(drifter).InstantiateProject(Assets.Get<ProjectProperties>("sleep_it_off"), drifter.SceneObject);
        town.RunUntil(() => drifter.IsSleeping);
        Assert.Equal(isHoused, home.Exists() && drifter.Transform.IsChildOf(home.Transform));
        Assert.True(drifter.WorldIconHandler.HasActiveIcons());
        town.Run(5.5f);
        Assert.Equal((0, false, false), (Sick(town), drifter.IsSleeping, drifter.WorldIconHandler.HasActiveIcons()));
    }

    [Fact]
    public void A_clinic_that_is_torn_down_lets_everybody_go()
    {
        using var town = InConsultation();
        var building = Clinic(town).Buildable;
        building.Salvage();
        town.SkipToNextMorning();
        town.Run(10);
        Assert.Equal((BuildPhase.Deconstructing, 2, 2), (building.BuildPhase, Sick(town), town.Stock("salve")));
    }

    [Fact]
    public void A_fever_costs_more_drink_by_either_way_of_counting()
    {
        using var town = Town.Start(drifters: 1, stock: "water 5", needs: true);
        Infect(town.Drifters[0], "brine_fever");
        town.SaveAndLoad();
        Assert.Equal(160, town.Drifters[0].Vitals.Thirst.Requirement);
        town.PlayAs("relaxed");
        town.SkipToNextMorning();
        town.Run(40);
        Assert.Equal(3, town.Total("water"));
    }

    [Fact]
    public void The_end_of_a_fever_doesnt_kill_the_thirsty()
    {
        using var town = Town.Start(drifters: 1, needs: true);
        var (drifter, thirst) = (town.Drifters[0], town.Drifters[0].Vitals.Thirst);
        var fever = Infect(drifter, "brine_fever");
        thirst.SetValue(-2.2f * thirst.Requirement);
        fever.ConsumeItem(new(fever.CurrentDisease!.Medication!));
        town.Run(2);
        Assert.Equal((true, 3), (drifter.IsAlive, thirst.Amount));
    }
}
