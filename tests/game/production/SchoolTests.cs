using WrackleGame;

namespace Wrackle.Tests;

public class SchoolTests
{
    static School School(Town town) => town.Buildings("school")[0].Get<School>()!;

    static int Students(Town town) => Enumerable.Range(0, 4).Count(seat => School(town).GetStudent(seat).Exists());

    static Town Start(int drifters, int books)
    {
        var town = Town.Start(drifters, $"book {books}").Aboard();
        foreach (var drifter in town.Drifters) drifter.SetDuties((AssignmentType.Studying, AssignmentPriority.Highest));
        town.Place("school", at: (8, 0), finished: true);
        return town;
    }

    [Fact]
    public void Two_students_share_one_book_also_across_a_save_and_leave_when_it_is_read()
    {
        using var town = Start(drifters: 2, books: 1);
        var before = town.Drifters.Sum(drifter => drifter.Attributes.Experience);
        town.RunUntil(() => Students(town), reaches: 2);
        town.Run(10);
        Assert.Equal(0, town.Total("book"));

        town.SaveAndLoad();
        town.RunUntil(() => Students(town), reaches: 2, 10);
        town.RunUntil(() => Students(town), reaches: 0, 25);
        Assert.Equal(150, town.Drifters.Sum(drifter => drifter.Attributes.Experience) - before, 1f);

        town.Give("book 1");
        town.RunUntil(() => Students(town), reaches: 2, 20);
    }

    [Fact]
    public void Only_a_book_that_nobody_reads_makes_studying_a_missed_duty()
    {
        using var town = Start(drifters: 1, books: 0);
        town.Drifters[0].SetDuties((AssignmentType.Hauling, AssignmentPriority.Default));
        town.Run(3);
        Assert.False(School(town).Project!.IsNobodysDuty);
        town.Give("book 1");
        town.RunUntil(() => School(town).Project!.IsNobodysDuty, 10);
    }

    [Fact]
    public void Four_sit_down_and_show_in_the_panel_and_all_leave_at_nightfall()
    {
        using var town = Start(drifters: 5, books: 9);
        Selector.Select(School(town).GetInChildren<SelectionLink>()!);
        town.Run(20);
        var names = Scenes.FindAll<SchoolPanelSlot>().SelectMany(seat => seat.GetAllInChildren<Label>())
            .Select(label => label.Text);
        Assert.Equal((4, 4), (Students(town), names.Intersect(town.Drifters.Select(drifter => drifter.Name)).Count()));

        GameManager.TimeManager!.CurrentDay!.SetPercentualTime(0.7f);
        town.Run(1);
        Assert.Equal(0, Students(town));
    }

    [Fact]
    public void The_students_of_a_school_that_is_moved_sit_down_in_its_new_place()
    {
        using var town = Start(drifters: 2, books: 9);
        town.RunUntil(() => Students(town), reaches: 2);
        new BuildingHands(town).Rearrange(School(town).Buildable, to: (-8, 0));
        town.RunUntil(() => Students(town) == 2 && town.Drifters.TrueForAll(
            drifter => drifter.Transform.IsChildOf(School(town).Transform)), 30);
    }

    [Fact]
    public void Salvage_sends_the_students_out_and_cancelling_it_calls_them_back_even_after_loading()
    {
        using var town = Start(drifters: 1, books: 3);
        town.RunUntil(() => Students(town), reaches: 1);
        School(town).Buildable.Salvage();
        town.Run(1);
        Assert.Equal(0, Students(town));

        town.SaveAndLoad();
        town.Run(1);
        School(town).Buildable.CancelDeconstruction();
        town.RunUntil(() => Students(town), reaches: 1, 30);
    }
}
