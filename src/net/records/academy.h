#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace net {

struct AcademyMember {
  std::uint32_t Number = 0;
  std::string Name;
  std::uint32_t RefId = 0;
  std::uint8_t Level = 0;
  std::uint8_t Grade = 2;  // 0 guardian, 1 assistant, 2 student, 3 graduate
  bool Online = false;
  std::uint32_t Points = 0;
  void Fields(auto& f) {
    f("Number", Number);
    f("Name", Name);
    f("RefId", RefId);
    f("Level", Level);
    f("Grade", Grade);
    f("Online", Online);
    f("Points", Points);
  }
};

struct AcademyBuff {
  std::uint32_t Id = 0, SecondsLeft = 0;
  void Fields(auto& f) {
    f("Id", Id);
    f("SecondsLeft", SecondsLeft);
  }
};

struct AcademyInfo {
  bool InAcademy = false;
  std::uint32_t AcademyId = 0, Honour = 0;
  std::int64_t Created = 0;  // Unix seconds
  std::string Guardian, NoticeTitle, NoticeText;
  std::vector<AcademyMember> Members;
  std::vector<AcademyBuff> Buffs;
  bool MayPassBuff = false;
  void Fields(auto& f) {
    f("InAcademy", InAcademy);
    if (!InAcademy) return;
    f("AcademyId", AcademyId);
    f("Honour", Honour);
    f("Created", Created);
    f("Guardian", Guardian);
    f("NoticeTitle", NoticeTitle);
    f("NoticeText", NoticeText);
    f("Members", Members);
    f("Buffs", Buffs);
    f("MayPassBuff", MayPassBuff);
  }
};
struct AcademyReceived : AcademyInfo {};

}  // namespace net
